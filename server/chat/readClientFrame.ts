import {
  type ClientFrame,
  isValidClientId,
  MAX_CID_LENGTH,
  parseClientFrame,
} from '../../src/features/chat/model/protocol.ts';

type FrameFields = Record<string, unknown>;
const isString = (value: unknown) => typeof value === 'string';

/**
 * Checks whether a frame of each type has valid fields. The `token` and the `kind` of a reaction are checked later,
 * because the app gets a specific error for them.
 */
const FIELD_CHECK_BY_FRAME_TYPE: Record<ClientFrame['t'], (frame: FrameFields) => boolean> = {
  hello: ({ v }) => typeof v === 'number',
  join: ({ room }) => isString(room),
  auth: () => true,
  send: ({ room, cid, text }) => isString(room) && isValidClientId(cid) && isString(text),
  react: ({ room }) => isString(room),
  report: ({ room, id }) => isString(room) && Number.isSafeInteger(id),
  hide: ({ room, a }) => isString(room) && typeof a === 'string' && a.length <= MAX_CID_LENGTH,
  ping: () => true,
};

/** Returns null if the text is not a valid frame. The app itself never sends invalid frames. */
export function readClientFrame(text: string): ClientFrame | null {
  const frame = parseClientFrame(text);
  return frame && FIELD_CHECK_BY_FRAME_TYPE[frame.t](frame) ? (frame as ClientFrame) : null;
}
