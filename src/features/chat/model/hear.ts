import type { SocketNews } from './machine';
import type { ChatMessage, ReactionCounts, ServerFrame } from './protocol';
import {
  applyAck,
  applyBatch,
  applyJoined,
  applyNack,
  applyOwn,
  applyReactionReply,
  applyTick,
  type ChatStoreState,
} from './room';

export type Heard = { news: SocketNews; room: ChatStoreState; reactions?: ReactionCounts | null };

const isText = (value: unknown) => typeof value === 'string';

/** One damaged message would take the whole live room with it when it is drawn. */
const whole = (messages: ChatMessage[]) =>
  messages.filter((message) => Number.isFinite(message?.id) && [message.name, message.text, message.a].every(isText));

/** What a frame of the server means for the connection, and what it makes of the room. */
export function hear(room: ChatStoreState, frame: ServerFrame, now: number): Heard {
  const alive = (after = room): Heard => ({ news: { type: 'frame' }, room: after });
  switch (frame.t) {
    case 'joined': {
      const result = applyJoined(room, { ...frame, messages: whole(frame.messages) }, now);
      if (result.type === 'ignored') return alive();
      return { news: { type: 'joined', ended: result.ended }, room: result.room };
    }
    case 'batch': {
      const result = applyBatch(room, { ...frame, add: whole(frame.add ?? []) });
      if (result.type === 'ignored') return alive();
      if (result.type === 'rejoin') return { news: { type: 'gap' }, room };
      return { news: { type: result.ended ? 'ended' : 'frame' }, room: result.room, reactions: result.reactions };
    }
    case 'tick':
      return { news: { type: applyTick(room, frame) === 'rejoin' ? 'gap' : 'frame' }, room };
    case 'own':
      return alive(applyOwn(room, { ...frame, messages: whole(frame.messages) }));
    case 'ack':
      return alive(applyAck(room, frame, now));
    case 'nack':
      return alive(applyNack(room, frame, now));
    case 'rack':
    case 'rnack':
      return alive(applyReactionReply(room, frame, now));
    case 'ready':
      return { news: { type: 'ready', tickMs: frame.tickMs }, room };
    case 'pong':
      return { news: { type: 'pong' }, room };
    case 'bye':
      return { news: { type: 'bye', retryInMs: frame.retryInMs }, room };
    case 'error': {
      const { code, fatal, retryInMs } = frame;
      return { news: { type: 'error', code, fatal, retryInMs }, room };
    }
  }
}
