import type { BatchFrame, ReactionCounts } from '../../src/features/chat/model/protocol.ts';

const REACTIONS_MS = 1_000;
const VIEWERS_MS = 5_000;

export type News = Omit<BatchFrame, 't' | 'room' | 'rev'>;

/** What the guests of a room have not heard yet. */
export class Outbox {
  private news: News = {};
  private reactions: ReactionCounts = {};
  private reactionsAt = 0;
  private viewers = 0;
  private viewersAt = 0;

  tell({ add = [], del = [], delAuthors = [], state, ...news }: News) {
    const { add: added = [], del: deleted = [], delAuthors: authors = [], state: before } = this.news;
    this.news = {
      ...this.news,
      ...news,
      ...(added.length + add.length > 0 && { add: [...added, ...add] }),
      ...(deleted.length + del.length > 0 && { del: [...deleted, ...del] }),
      ...(authors.length + delAuthors.length > 0 && { delAuthors: [...authors, ...delAuthors] }),
      ...((before || state) && { state: { ...before, ...state } }),
    };
  }

  cheer(counts: ReactionCounts) {
    for (const [kind, count] of Object.entries(counts) as [keyof ReactionCounts, number][]) {
      this.reactions[kind] = (this.reactions[kind] ?? 0) + count;
    }
  }

  /** Something waits, perhaps only for its time. */
  isWaiting = (viewers: number) =>
    [this.news, this.reactions].some((waiting) => Object.keys(waiting).length > 0) || viewers !== this.viewers;

  /** What may leave now; reactions and the number of viewers are told more seldom. */
  take(now: number, viewers: number): News | null {
    const news = this.news;
    this.news = {};
    if (Object.keys(this.reactions).length > 0 && now - this.reactionsAt >= REACTIONS_MS) {
      news.rx = this.reactions;
      this.reactions = {};
      this.reactionsAt = now;
    }
    if (viewers !== this.viewers && now - this.viewersAt >= VIEWERS_MS) {
      news.viewers ??= viewers;
      this.viewers = viewers;
      this.viewersAt = now;
    }
    return Object.keys(news).length > 0 ? news : null;
  }
}
