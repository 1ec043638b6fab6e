import type { RefusalReason } from '../../src/features/chat/model/protocol.ts';
import type { ChatDatabase } from './chatDatabase.ts';
import type { Connection } from './connection.ts';
import type { Entry } from './messageLog.ts';

/** A message that waits to be stored in the database. */
export type QueuedMessage = {
  entry: Omit<Entry, 'id'>;
  /**
   * Why the message must not be stored, or null. The server still looks for it in the database, because the app may
   * have sent it before, when it was still allowed.
   */
  refusal: { reason: RefusalReason; retryInMs?: number } | null;
  /** The connection that gets the answer. It changes when the app reconnects. Null when the server sent the message. */
  connection: Connection | null;
};
/** `id` is missing when the message is not in the database. `isNew` is false when it was there already. */
export type WriteResult = QueuedMessage & { id?: number; isNew: boolean };

/** Maximum number of messages in one request. A hosted backend returns at most 1,000 rows. */
const MAX_BATCH_SIZE = 500;

/** The messages of one room that wait to be stored. Many are stored with one request. */
export class MessageQueue {
  private queuedMessages: QueuedMessage[] = [];
  private readonly roomId: string;
  private readonly database: ChatDatabase;

  constructor(roomId: string, database: ChatDatabase) {
    this.roomId = roomId;
    this.database = database;
  }

  get isEmpty() {
    return this.queuedMessages.length === 0;
  }

  findMessage = (ownerId: string, cid: string) =>
    this.queuedMessages.find(({ entry }) => entry.cid === cid && entry.owner === ownerId);

  addMessage = (message: QueuedMessage) => this.queuedMessages.push(message);

  /** Stores the first messages of the queue, and returns the result for each of them. */
  async file(): Promise<WriteResult[]> {
    const messages = this.queuedMessages.slice(0, MAX_BATCH_SIZE);
    if (messages.length === 0) return [];
    const rows = await this.database.storeMessages(this.roomId, messages).catch((error: unknown) => {
      console.error('chat', error);
      return null;
    });
    this.queuedMessages = this.queuedMessages.slice(messages.length);
    // The request has failed, so it is unknown whether the messages were stored. A result without `id` and `refusal`
    // closes the connection, and the app sends the message again.
    if (!rows) return messages.map((message) => ({ ...message, refusal: null, isNew: false }));
    const rowByIndex = new Map(rows.map((row) => [row.place, row]));
    return messages.map((message, index) => {
      const row = rowByIndex.get(index);
      return { ...message, id: row?.id, isNew: row?.is_new ?? false };
    });
  }
}
