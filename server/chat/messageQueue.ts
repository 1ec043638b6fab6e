import type { MessageRefusalReason } from '../../src/features/chat/model/protocol.ts';
import type { ChatDatabase } from './chatDatabase.ts';
import type { Connection } from './connection.ts';
import type { Entry } from './messageLog.ts';

/** A message that has not been stored in the database yet. */
export type QueuedMessage = {
  entry: Omit<Entry, 'id'>;
  /**
   * The reason why the message must not be stored, or null if it can be stored. The server looks for a refused message
   * in the database anyway, because the app might have sent it earlier, when it was still allowed.
   */
  refusal: { reason: MessageRefusalReason; retryInMs?: number } | null;
  /**
   * The connection that gets the response. Changes when the app reconnects. Null if the server has created the message.
   */
  connection: Connection | null;
};
/** `id` is undefined if the message is not in the database. `isNew` is false if it was stored by an earlier request. */
export type WriteResult = QueuedMessage & { id?: number; isNew: boolean };

/** Maximum number of messages in one request. A hosted backend returns at most 1,000 rows per request. */
const MAX_BATCH_SIZE = 500;

/** The new messages in one room that have not been stored yet. Many messages are stored with one request. */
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

  /** Stores the first messages in the queue and removes them from it. Returns a result for each message. */
  async file(): Promise<WriteResult[]> {
    const batch = this.queuedMessages.slice(0, MAX_BATCH_SIZE);
    if (batch.length === 0) return [];
    const storedRows = await this.database.storeMessages(this.roomId, batch).catch((error: unknown) => {
      console.error('chat', error);
      return null;
    });
    this.queuedMessages = this.queuedMessages.slice(batch.length);
    // If the request has failed, the messages might have been stored or not. A result without `id` and `refusal` closes
    // the connection. The app then reconnects and sends the message again.
    if (!storedRows) return batch.map((message) => ({ ...message, refusal: null, isNew: false }));
    const rowByIndex = new Map(storedRows.map((row) => [row.place, row]));
    return batch.map((message, index) => {
      const storedRow = rowByIndex.get(index);
      return { ...message, id: storedRow?.id, isNew: storedRow?.is_new ?? false };
    });
  }
}
