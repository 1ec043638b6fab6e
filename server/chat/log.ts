import { type ChatMessage, HISTORY_SIZE } from '../../src/features/chat/model/protocol.ts';

/** A message, and what only the server knows of it. */
export type Entry = ChatMessage & {
  /** Null when no account stands behind it. */
  owner: string | null;
  cid: string | null;
};
/** One that a moderator has deleted, or whose author has deleted her account. */
export type LostEntry = Entry & { isDeleted: boolean };

export const toMessage = ({ owner: _owner, cid: _cid, ...message }: Entry): ChatMessage => message;

/** The newest messages of a room. */
export class MessageLog {
  /** By rising id. */
  private shown: Entry[];
  /** Only their authors still see them. */
  private deleted: LostEntry[] = [];
  private json: string | null = null;

  constructor(shown: Entry[]) {
    this.shown = shown;
  }

  /** Turned into text once for all who come before the next change. */
  get text(): string {
    this.json ??= JSON.stringify(this.shown.map(toMessage));
    return this.json;
  }

  /** Older ones have left everybody's list. */
  get firstId(): number {
    return this.shown.length < HISTORY_SIZE ? 0 : (this.shown[0]?.id ?? 0);
  }

  get ids(): number[] {
    return this.shown.map(({ id }) => id);
  }

  find = (owner: string, cid: string): Entry | undefined =>
    [...this.deleted, ...this.shown].find((entry) => entry.owner === owner && entry.cid === cid);

  deletedOf = (owner: string): ChatMessage[] =>
    this.deleted.filter((entry) => entry.owner === owner).map(({ isDeleted: _, ...entry }) => toMessage(entry));

  /** One with the same id is replaced. */
  add(entries: Entry[]) {
    if (entries.length === 0) return;
    const ids = new Set(entries.map(({ id }) => id));
    const others = this.shown.filter(({ id }) => !ids.has(id));
    this.shown = [...others, ...entries].sort((one, other) => one.id - other.id).slice(-HISTORY_SIZE);
    this.json = null;
  }

  /** Those that were deleted and are not any more. */
  restored = (lost: LostEntry[]): number[] => {
    const stillDeleted = new Set(lost.filter(({ isDeleted }) => isDeleted).map(({ id }) => id));
    return this.deleted.map(({ id }) => id).filter((id) => id >= this.firstId && !stillDeleted.has(id));
  };

  /** Takes over what has become of the messages, and tells what the guests don't know yet. */
  follow(lost: LostEntry[], missing: number[] = []): { del: number[]; erased: Entry[] } {
    const before = new Map(this.shown.map((entry) => [entry.id, entry]));
    const deleted = lost.filter(({ isDeleted }) => isDeleted).map(({ id }) => id);
    const del = [...deleted, ...missing].filter((id) => before.has(id));
    const erased = lost
      .filter(({ id, a, isDeleted }) => !isDeleted && before.has(id) && before.get(id)?.a !== a)
      .map(({ isDeleted: _, ...entry }) => entry);
    this.deleted = lost.filter(({ isDeleted }) => isDeleted);
    if (del.length > 0) {
      this.shown = this.shown.filter(({ id }) => !del.includes(id));
      this.json = null;
    }
    this.add(erased);
    return { del, erased };
  }
}
