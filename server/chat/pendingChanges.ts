import type { BatchFrame, ReactionCounts } from '../../src/features/chat/model/protocol.ts';

const REACTIONS_INTERVAL_MS = 1_000;
const VIEWERS_INTERVAL_MS = 5_000;

export type RoomChanges = Omit<BatchFrame, 't' | 'room' | 'rev'>;

/** The changes in a room that have not been sent to the apps yet. */
export class PendingChanges {
  private unsentChanges: RoomChanges = {};
  private reactions: ReactionCounts = {};
  private reactionsSentAt = 0;
  /** The number of viewers that was last sent to the apps. */
  private viewers = 0;
  private viewersSentAt = 0;

  addChanges({ add = [], del = [], delAuthors = [], state, ...otherChanges }: RoomChanges) {
    const changes = this.unsentChanges;
    Object.assign(changes, otherChanges);
    if (add.length > 0) changes.add = [...(changes.add ?? []), ...add];
    if (del.length > 0) changes.del = [...(changes.del ?? []), ...del];
    if (delAuthors.length > 0) changes.delAuthors = [...(changes.delAuthors ?? []), ...delAuthors];
    if (state) changes.state = { ...changes.state, ...state };
  }

  addReactions(newReactions: ReactionCounts) {
    for (const [kind, count] of Object.entries(newReactions) as [keyof ReactionCounts, number][]) {
      this.reactions[kind] = (this.reactions[kind] ?? 0) + count;
    }
  }

  /** Returns true if there are unsent changes, even if it is too early to send them. */
  hasChanges = (viewers: number) =>
    [this.unsentChanges, this.reactions].some((changeGroup) => Object.keys(changeGroup).length > 0) ||
    viewers !== this.viewers;

  /**
   * Returns the changes that should be sent now, and removes them from this object. Returns null if there are none.
   * Reactions and the number of viewers are sent less often than messages.
   */
  takeDueChanges(now: number, viewers: number): RoomChanges | null {
    const dueChanges = this.unsentChanges;
    this.unsentChanges = {};
    if (Object.keys(this.reactions).length > 0 && now - this.reactionsSentAt >= REACTIONS_INTERVAL_MS) {
      dueChanges.rx = this.reactions;
      this.reactions = {};
      this.reactionsSentAt = now;
    }
    if (viewers !== this.viewers && now - this.viewersSentAt >= VIEWERS_INTERVAL_MS) {
      dueChanges.viewers ??= viewers;
      this.viewers = viewers;
      this.viewersSentAt = now;
    }
    return Object.keys(dueChanges).length > 0 ? dueChanges : null;
  }
}
