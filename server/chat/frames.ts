import {
  type ClientFrame,
  isValidClientId,
  MAX_CID_LENGTH,
  parseClientFrame,
} from '../../src/features/chat/model/protocol.ts';

type Fields = Record<string, unknown>;
const isText = (value: unknown) => typeof value === 'string';

// Kinds of reactions and tokens are looked at where they are used: there each has an answer of its own.
const IS_WHOLE: Record<ClientFrame['t'], (frame: Fields) => boolean> = {
  hello: ({ v }) => typeof v === 'number',
  join: ({ room }) => isText(room),
  auth: () => true,
  send: ({ room, cid, text }) => isText(room) && isValidClientId(cid) && isText(text),
  react: ({ room }) => isText(room),
  report: ({ room, id }) => isText(room) && Number.isSafeInteger(id),
  hide: ({ room, a }) => isText(room) && typeof a === 'string' && a.length <= MAX_CID_LENGTH,
  ping: () => true,
};

/** Null for whatever no application of ours would send. */
export function readClientFrame(text: string): ClientFrame | null {
  const frame = parseClientFrame(text);
  return frame && IS_WHOLE[frame.t](frame) ? (frame as ClientFrame) : null;
}
