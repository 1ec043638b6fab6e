import { type ChatMessage, HISTORY_SIZE } from '../../src/features/chat/model/protocol.ts';

/** A message with additional fields that are never sent to the apps. */
export type Entry = ChatMessage & {
  /** User id of the author. Null if the server has created the message, or if the author has deleted their account. */
  owner: string | null;
  /** Id that the author's app has given to the message. Null if the server has created the message. */
  cid: string | null;
};
/** A message that a moderator has deleted, or whose author has deleted their account. */
export type ChangedEntry = Entry & { isDeleted: boolean };

export const toChatMessage = ({ owner: _owner, cid: _cid, ...message }: Entry): ChatMessage => message;

/** The newest messages in a room. Keeps at most `HISTORY_SIZE` messages that are visible to everyone. */
export class MessageLog {
  /** The messages that are visible to everyone, sorted by id. */
  private shown: Entry[];
  /** The messages that a moderator has deleted. They are only visible to their authors. */
  private deleted: ChangedEntry[] = [];
  private cachedMessagesJson: string | null = null;

  constructor(shown: Entry[]) {
    this.shown = shown;
  }

  /** The visible messages as JSON. The JSON is cached, because every user who joins the room gets the same messages. */
  get text(): string {
    this.cachedMessagesJson ??= JSON.stringify(this.shown.map(toChatMessage));
    return this.cachedMessagesJson;
  }

  /** Id of the oldest visible message. Zero as long as no old message has been dropped. */
  get oldestShownId(): number {
    return this.shown.length < HISTORY_SIZE ? 0 : (this.shown[0]?.id ?? 0);
  }

  get shownIds(): number[] {
    return this.shown.map(({ id }) => id);
  }

  findMessage = (ownerId: string, cid: string): Entry | undefined =>
    [...this.deleted, ...this.shown].find((entry) => entry.owner === ownerId && entry.cid === cid);

  getDeletedMessages = (ownerId: string): ChatMessage[] =>
    this.deleted.filter((entry) => entry.owner === ownerId).map(({ isDeleted: _, ...entry }) => toChatMessage(entry));

  /** Adds messages, or replaces those that have the same id. */
  add(newEntries: Entry[]) {
    if (newEntries.length === 0) return;
    const newIds = new Set(newEntries.map(({ id }) => id));
    const otherEntries = this.shown.filter(({ id }) => !newIds.has(id));
    this.shown = [...otherEntries, ...newEntries].sort((a, b) => a.id - b.id).slice(-HISTORY_SIZE);
    this.cachedMessagesJson = null;
  }

  /** Returns the ids of messages that were deleted, and that a moderator has now restored. */
  findRestoredIds = (changedEntries: ChangedEntry[]): number[] => {
    const deletedIds = new Set(changedEntries.filter(({ isDeleted }) => isDeleted).map(({ id }) => id));
    return this.deleted.map(({ id }) => id).filter((id) => id >= this.oldestShownId && !deletedIds.has(id));
  };

  /**
   * Applies changes that were made in the database. `missingIds` are the ids of messages whose rows no longer exist.
   * Returns the changes that the apps don't know yet: `del` contains the ids of deleted messages, and `erased` the
   * messages whose author has deleted their account.
   */
  applyChanges(changedEntries: ChangedEntry[], missingIds: number[] = []): { del: number[]; erased: Entry[] } {
    const shownById = new Map(this.shown.map((entry) => [entry.id, entry]));
    const deletedIds = changedEntries.filter(({ isDeleted }) => isDeleted).map(({ id }) => id);
    const newlyDeletedIds = [...deletedIds, ...missingIds].filter((id) => shownById.has(id));
    const anonymizedEntries = changedEntries
      .filter(({ id, a, isDeleted }) => !isDeleted && shownById.has(id) && shownById.get(id)?.a !== a)
      .map(({ isDeleted: _, ...entry }) => entry);
    this.deleted = changedEntries.filter(({ isDeleted }) => isDeleted);
    if (newlyDeletedIds.length > 0) {
      this.shown = this.shown.filter(({ id }) => !newlyDeletedIds.includes(id));
      this.cachedMessagesJson = null;
    }
    this.add(anonymizedEntries);
    return { del: newlyDeletedIds, erased: anonymizedEntries };
  }
}
