import type { BatchFrame, ReactionCounts } from '../../src/features/chat/model/protocol.ts';

const REACTIONS_INTERVAL_MS = 1_000;
const VIEWERS_INTERVAL_MS = 5_000;

export type RoomChanges = Omit<BatchFrame, 't' | 'room' | 'rev'>;

/** The changes of a room that have not been sent to the apps yet. */
export class PendingChanges {
  private changes: RoomChanges = {};
  private reactions: ReactionCounts = {};
  private reactionsTakenAt = 0;
  /** The number of viewers that was last sent. */
  private viewers = 0;
  private viewersTakenAt = 0;

  addChanges({ add = [], del = [], delAuthors = [], state, ...otherChanges }: RoomChanges) {
    const {
      add: previousAdd = [],
      del: previousDel = [],
      delAuthors: previousAuthors = [],
      state: previousState,
    } = this.changes;
    this.changes = {
      ...this.changes,
      ...otherChanges,
      ...(previousAdd.length + add.length > 0 && { add: [...previousAdd, ...add] }),
      ...(previousDel.length + del.length > 0 && { del: [...previousDel, ...del] }),
      ...(previousAuthors.length + delAuthors.length > 0 && { delAuthors: [...previousAuthors, ...delAuthors] }),
      ...((previousState || state) && { state: { ...previousState, ...state } }),
    };
  }

  addReactions(counts: ReactionCounts) {
    for (const [kind, count] of Object.entries(counts) as [keyof ReactionCounts, number][]) {
      this.reactions[kind] = (this.reactions[kind] ?? 0) + count;
    }
  }

  /** True when something has not been sent yet, even if it is too early to send it. */
  hasChanges = (viewers: number) =>
    [this.changes, this.reactions].some((pending) => Object.keys(pending).length > 0) || viewers !== this.viewers;

  /**
   * Returns the changes that can be sent now, or null when there are none. Reactions and the number of viewers are sent
   * less often than messages.
   */
  takeDueChanges(now: number, viewers: number): RoomChanges | null {
    const dueChanges = this.changes;
    this.changes = {};
    if (Object.keys(this.reactions).length > 0 && now - this.reactionsTakenAt >= REACTIONS_INTERVAL_MS) {
      dueChanges.rx = this.reactions;
      this.reactions = {};
      this.reactionsTakenAt = now;
    }
    if (viewers !== this.viewers && now - this.viewersTakenAt >= VIEWERS_INTERVAL_MS) {
      dueChanges.viewers ??= viewers;
      this.viewers = viewers;
      this.viewersTakenAt = now;
    }
    return Object.keys(dueChanges).length > 0 ? dueChanges : null;
  }
}
