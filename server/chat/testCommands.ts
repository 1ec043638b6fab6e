import type { ChatErrorCode, ChatSettings, ReactionCounts } from '../../src/features/chat/model/protocol.ts';
import { ADMIN_AUTHOR_KEY } from '../../src/features/chat/model/protocol.ts';
import { type ChatBackend, createServiceClient, runQuery } from './chatDatabase.ts';
import type { Rooms } from './rooms.ts';

/** A command with which a test changes a room. It can have several of these fields. */
type TestCommand = {
  /** Ends the live training. */
  end?: true;
  chatClosed?: boolean;
  settings?: Partial<ChatSettings>;
  /** Adds a message from another user or, with `admin`, from the trainer. */
  say?: { name: string; text: string; admin?: true };
  /** Deletes the messages with these ids. */
  del?: number[];
  /** Deletes all messages from the authors with these keys. */
  delAuthors?: string[];
  /** Restores the deleted messages with these ids. */
  restore?: number[];
  /** Skips a revision number, so that the apps believe that they have missed a batch. */
  skipRev?: true;
  /** Interrupts all connections to the room, as if the network had failed. */
  drop?: true;
  /** Adds reactions. */
  rx?: ReactionCounts;
  viewers?: number;
  bye?: { retryInMs: number };
  error?: { code: ChatErrorCode; fatal: boolean; retryInMs?: number };
};

/**
 * Creates the handler for requests to `/__dev/chat/<room>`. Tests use them to act as a moderator, and to simulate
 * errors.
 */
export function createTestCommandHandler(backendReady: Promise<ChatBackend>, rooms: Promise<Rooms>) {
  return async (roomId: string, command: TestCommand): Promise<Response> => {
    const serviceClient = createServiceClient(await backendReady);
    const room = await (await rooms).open(roomId);
    if (!room) return new Response(null, { status: 404 });

    // Like the changes of a real moderator, these changes are made in the database. `refresh` then applies them to the
    // room.
    const currentIsoTime = new Date().toISOString();
    const updateMessages = (changedColumns: object) =>
      serviceClient.from('chat_messages').update(changedColumns).eq('training_id', roomId);
    const updateRoom = (changedColumns: object) =>
      runQuery(serviceClient.from('chat_rooms').upsert({ training_id: roomId, ...changedColumns }));
    if (command.end)
      await runQuery(serviceClient.rpc('end_live_day', { p_training_id: roomId, p_ended_at: currentIsoTime }));
    if (command.chatClosed !== undefined) await updateRoom({ is_closed: command.chatClosed });
    if (command.settings) await updateRoom({ settings: { ...room.settings, ...command.settings } });
    if (command.del) await runQuery(updateMessages({ deleted_at: currentIsoTime }).in('id', command.del));
    if (command.delAuthors)
      await runQuery(updateMessages({ deleted_at: currentIsoTime }).in('author', command.delAuthors));
    if (command.restore) await runQuery(updateMessages({ deleted_at: null }).in('id', command.restore));
    await room.refresh();

    const { say, delAuthors, rx, viewers, skipRev, drop, bye, error } = command;
    if (say) room.say({ ...say, a: say.admin ? ADMIN_AUTHOR_KEY : `~${say.name}` });
    room.addChanges({ delAuthors, ...(viewers !== undefined && { viewers }) });
    if (rx) room.addReactions(rx);
    if (skipRev) room.skipRevisionForTest();
    for (const connection of room.connections) {
      if (drop) connection.terminate();
      if (bye) connection.send({ t: 'bye', ...bye });
      if (error) connection.send({ t: 'error', ...error });
    }
    return new Response(null, { status: 204 });
  };
}
