import type { Rect } from './layout';
import { clampScrub } from './skip';

/** A horizontal drag that changes the position in the current part. It starts on the scrub line or near it. */
export type ScrubSession = {
  index: number;
  /**
   * True if the scrub line was visible when the drag started. The playhead then jumps to the finger. Otherwise, it
   * starts at the current position and moves by the same distance as the finger.
   */
  follow: boolean;
  /** The playback position when the drag started, in seconds. */
  from: number;
  /** The length of the part, in seconds. */
  duration: number;
  track: Rect;
};

/** Converts a horizontal coordinate on the scrub line to a position in the part, in seconds. */
export const getPositionAtX = (track: Rect, x: number, duration: number) => ((x - track.x) / track.width) * duration;

/** Returns the selected position in seconds. `x` is where the finger is now, and `startX` is where the drag started. */
export function scrubTarget({ follow, from, duration, track }: ScrubSession, x: number, startX: number): number {
  const draggedSeconds = ((x - startX) / track.width) * duration;
  return clampScrub(follow ? getPositionAtX(track, x, duration) : from + draggedSeconds, duration);
}
