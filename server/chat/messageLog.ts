import { type ChatMessage, HISTORY_SIZE } from '../../src/features/chat/model/protocol.ts';

/** A message with the fields that only the server knows. */
export type Entry = ChatMessage & {
  /** User id of the author. Null when the server sent the message, and when the author's account was deleted. */
  owner: string | null;
  /** Id that the app has given to the message. Null when the server sent it. */
  cid: string | null;
};
/** A message that a moderator has deleted, or whose author has deleted their account. */
export type ChangedEntry = Entry & { isDeleted: boolean };

export const toMessage = ({ owner: _owner, cid: _cid, ...message }: Entry): ChatMessage => message;

/** The newest messages of a room. It holds at most `HISTORY_SIZE` messages that everyone sees. */
export class MessageLog {
  /** The messages that everyone sees, sorted by id. */
  private shown: Entry[];
  /** The messages that a moderator has deleted. Only their authors still see them. */
  private deleted: ChangedEntry[] = [];
  private cachedJson: string | null = null;

  constructor(shown: Entry[]) {
    this.shown = shown;
  }

  /** The shown messages as JSON. The text is cached, because everyone who joins the room gets the same messages. */
  get text(): string {
    this.cachedJson ??= JSON.stringify(this.shown.map(toMessage));
    return this.cachedJson;
  }

  /** Id of the oldest message that the apps still show. Zero until the first message was dropped. */
  get firstId(): number {
    return this.shown.length < HISTORY_SIZE ? 0 : (this.shown[0]?.id ?? 0);
  }

  get ids(): number[] {
    return this.shown.map(({ id }) => id);
  }

  findMessage = (ownerId: string, cid: string): Entry | undefined =>
    [...this.deleted, ...this.shown].find((entry) => entry.owner === ownerId && entry.cid === cid);

  getDeletedMessages = (ownerId: string): ChatMessage[] =>
    this.deleted.filter((entry) => entry.owner === ownerId).map(({ isDeleted: _, ...entry }) => toMessage(entry));

  /** Adds messages. They replace the messages that have the same id. */
  add(entries: Entry[]) {
    if (entries.length === 0) return;
    const newIds = new Set(entries.map(({ id }) => id));
    const otherEntries = this.shown.filter(({ id }) => !newIds.has(id));
    this.shown = [...otherEntries, ...entries].sort((a, b) => a.id - b.id).slice(-HISTORY_SIZE);
    this.cachedJson = null;
  }

  /** Returns the ids of the deleted messages that a moderator has restored since. */
  findRestoredIds = (changedEntries: ChangedEntry[]): number[] => {
    const deletedIds = new Set(changedEntries.filter(({ isDeleted }) => isDeleted).map(({ id }) => id));
    return this.deleted.map(({ id }) => id).filter((id) => id >= this.firstId && !deletedIds.has(id));
  };

  /**
   * Applies the changes that were made in the database. `missingIds` are messages whose rows no longer exist. Returns
   * what the apps don't know yet: the ids of deleted messages, and messages whose author has deleted their account.
   */
  applyChanges(changedEntries: ChangedEntry[], missingIds: number[] = []): { del: number[]; erased: Entry[] } {
    const shownById = new Map(this.shown.map((entry) => [entry.id, entry]));
    const deletedIds = changedEntries.filter(({ isDeleted }) => isDeleted).map(({ id }) => id);
    const del = [...deletedIds, ...missingIds].filter((id) => shownById.has(id));
    const erased = changedEntries
      .filter(({ id, a, isDeleted }) => !isDeleted && shownById.has(id) && shownById.get(id)?.a !== a)
      .map(({ isDeleted: _, ...entry }) => entry);
    this.deleted = changedEntries.filter(({ isDeleted }) => isDeleted);
    if (del.length > 0) {
      this.shown = this.shown.filter(({ id }) => !del.includes(id));
      this.cachedJson = null;
    }
    this.add(erased);
    return { del, erased };
  }
}
