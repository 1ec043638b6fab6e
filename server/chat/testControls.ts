import type { ChatSettings, ErrorCode, ReactionCounts } from '../../src/features/chat/model/protocol.ts';
import { ADMIN_AUTHOR_KEY } from '../../src/features/chat/model/protocol.ts';
import type { Rooms } from './rooms.ts';
import { ask, type ChatBackend, operator } from './tables.ts';

/** One or more at a time. */
type Order = {
  end?: true;
  chatClosed?: boolean;
  settings?: Partial<ChatSettings>;
  say?: { name: string; text: string; admin?: true };
  del?: number[];
  delAuthors?: string[];
  restore?: number[];
  /** The next batch comes with a gap before it. */
  skipRev?: true;
  drop?: true;
  rx?: ReactionCounts;
  viewers?: number;
  bye?: { retryInMs: number };
  error?: { code: ErrorCode; fatal: boolean; retryInMs?: number };
};

/** Plays the moderators, and the accidents that no test can wait for. */
export function testControls(ready: Promise<ChatBackend>, rooms: Promise<Rooms>) {
  return async (id: string, order: Order): Promise<Response> => {
    const client = operator(await ready);
    const room = await (await rooms).open(id);
    if (!room) return new Response(null, { status: 404 });

    // as staff do it: the room follows its tables
    const now = new Date().toISOString();
    const change = (values: object) => client.from('chat_messages').update(values).eq('training_id', id);
    const setRoom = (values: object) => ask(client.from('chat_rooms').upsert({ training_id: id, ...values }));
    if (order.end) await ask(client.rpc('end_live_day', { p_training_id: id, p_ended_at: now }));
    if (order.chatClosed !== undefined) await setRoom({ is_closed: order.chatClosed });
    if (order.settings) await setRoom({ settings: { ...room.settings, ...order.settings } });
    if (order.del) await ask(change({ deleted_at: now }).in('id', order.del));
    if (order.delAuthors) await ask(change({ deleted_at: now }).in('author', order.delAuthors));
    if (order.restore) await ask(change({ deleted_at: null }).in('id', order.restore));
    await room.refresh();

    const { say, delAuthors, rx, viewers, skipRev, drop, bye, error } = order;
    if (say) room.say({ ...say, a: say.admin ? ADMIN_AUTHOR_KEY : `~${say.name}` });
    room.tell({ delAuthors, ...(viewers !== undefined && { viewers }) });
    if (rx) room.cheer(rx);
    if (skipRev) room.skipRevision();
    for (const guest of room.guests) {
      if (drop) guest.cut();
      if (bye) guest.send({ t: 'bye', ...bye });
      if (error) guest.send({ t: 'error', ...error });
    }
    return new Response(null, { status: 204 });
  };
}
