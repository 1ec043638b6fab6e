import {
  type ClientFrame,
  isValidClientId,
  MAX_CID_LENGTH,
  parseClientFrame,
} from '../../src/features/chat/model/protocol.ts';

type FrameFields = Record<string, unknown>;
const isString = (value: unknown) => typeof value === 'string';

/**
 * Checks the fields of each frame type. The `token` and the `kind` of a reaction are checked later, because the app
 * gets a specific answer when they are wrong.
 */
const HAS_VALID_FIELDS: Record<ClientFrame['t'], (frame: FrameFields) => boolean> = {
  hello: ({ v }) => typeof v === 'number',
  join: ({ room }) => isString(room),
  auth: () => true,
  send: ({ room, cid, text }) => isString(room) && isValidClientId(cid) && isString(text),
  react: ({ room }) => isString(room),
  report: ({ room, id }) => isString(room) && Number.isSafeInteger(id),
  hide: ({ room, a }) => isString(room) && typeof a === 'string' && a.length <= MAX_CID_LENGTH,
  ping: () => true,
};

/** Returns null if the text is not a valid frame. The app never sends such a text. */
export function readClientFrame(text: string): ClientFrame | null {
  const frame = parseClientFrame(text);
  return frame && HAS_VALID_FIELDS[frame.t](frame) ? (frame as ClientFrame) : null;
}
