import type { ChatSettings, ErrorCode, ReactionCounts } from '../../src/features/chat/model/protocol.ts';
import { ADMIN_AUTHOR_KEY } from '../../src/features/chat/model/protocol.ts';
import { type ChatBackend, createServiceClient, runQuery } from './chatDatabase.ts';
import type { Rooms } from './rooms.ts';

/** What a test can do to a room. One command can have several of these fields. */
type TestCommand = {
  /** Ends the live. */
  end?: true;
  chatClosed?: boolean;
  settings?: Partial<ChatSettings>;
  /** Adds a message of another user or, with `admin`, of the trainer. */
  say?: { name: string; text: string; admin?: true };
  /** Deletes the messages with these ids. */
  del?: number[];
  /** Deletes all messages of the authors with these keys. */
  delAuthors?: string[];
  /** Restores the deleted messages with these ids. */
  restore?: number[];
  /** Skips a revision, so that the apps notice a missing batch. */
  skipRev?: true;
  /** Interrupts all connections of the room. */
  drop?: true;
  /** Adds reactions. */
  rx?: ReactionCounts;
  viewers?: number;
  bye?: { retryInMs: number };
  error?: { code: ErrorCode; fatal: boolean; retryInMs?: number };
};

/**
 * Creates the handler of `/__dev/chat/<room>`. With it, tests act as moderators and cause errors that they could not
 * produce otherwise.
 */
export function createTestCommandHandler(backendReady: Promise<ChatBackend>, rooms: Promise<Rooms>) {
  return async (roomId: string, command: TestCommand): Promise<Response> => {
    const client = createServiceClient(await backendReady);
    const room = await (await rooms).open(roomId);
    if (!room) return new Response(null, { status: 404 });

    // These changes go through the database, as those of real moderators do. `refresh` then applies them to the room.
    const now = new Date().toISOString();
    const updateMessages = (values: object) => client.from('chat_messages').update(values).eq('training_id', roomId);
    const updateRoom = (values: object) =>
      runQuery(client.from('chat_rooms').upsert({ training_id: roomId, ...values }));
    if (command.end) await runQuery(client.rpc('end_live_day', { p_training_id: roomId, p_ended_at: now }));
    if (command.chatClosed !== undefined) await updateRoom({ is_closed: command.chatClosed });
    if (command.settings) await updateRoom({ settings: { ...room.settings, ...command.settings } });
    if (command.del) await runQuery(updateMessages({ deleted_at: now }).in('id', command.del));
    if (command.delAuthors) await runQuery(updateMessages({ deleted_at: now }).in('author', command.delAuthors));
    if (command.restore) await runQuery(updateMessages({ deleted_at: null }).in('id', command.restore));
    await room.refresh();

    const { say, delAuthors, rx, viewers, skipRev, drop, bye, error } = command;
    if (say) room.say({ ...say, a: say.admin ? ADMIN_AUTHOR_KEY : `~${say.name}` });
    room.addChanges({ delAuthors, ...(viewers !== undefined && { viewers }) });
    if (rx) room.addReactions(rx);
    if (skipRev) room.skipRevision();
    for (const connection of room.connections) {
      if (drop) connection.terminate();
      if (bye) connection.send({ t: 'bye', ...bye });
      if (error) connection.send({ t: 'error', ...error });
    }
    return new Response(null, { status: 204 });
  };
}
