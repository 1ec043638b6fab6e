import type { Rect } from './layout';
import { clampScrub } from './skip';

/** A drag along the scrub line, or anywhere in its band. */
export type ScrubSession = {
  index: number;
  /** The line was visible when the drag began: the playhead lies under the finger. Else it moves from its place. */
  follow: boolean;
  /** Seconds. */
  from: number;
  duration: number;
  track: Rect;
};

export const secondsAt = (track: Rect, x: number, duration: number) => ((x - track.x) / track.width) * duration;

/** The place in the part that the drag has reached. */
export function scrubTarget({ follow, from, duration, track }: ScrubSession, x: number, startX: number): number {
  const moved = ((x - startX) / track.width) * duration;
  return clampScrub(follow ? secondsAt(track, x, duration) : from + moved, duration);
}
