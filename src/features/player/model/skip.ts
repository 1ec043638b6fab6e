export const SKIP_SECONDS = 15;
/** The user can't skip or scrub closer than this to the end of a part. Otherwise, the part would end immediately. */
export const END_MARGIN_SECONDS = 3;

export type SkipDirection = 'back' | 'forward';

/** `index` is the current part, `count` is the number of parts, and all times are in seconds. */
type SkipActionInput = {
  direction: SkipDirection;
  index: number;
  count: number;
  position: number;
  duration: number;
  previousDuration?: number;
};

/** `previous` and `next` open another part. `seconds` is the position in the part from which playback continues. */
export type SkipAction = { type: 'none' | 'next' } | { type: 'seek' | 'previous'; seconds: number };

const getMaxPosition = (duration: number) => Math.max(0, duration - END_MARGIN_SECONDS);

/** Limits a position to the range that the user can select in a part with this duration. */
export function clampScrub(seconds: number, duration: number): number {
  return Math.min(Math.max(seconds, 0), getMaxPosition(duration));
}

/** Returns what a press on "15 seconds back" or "15 seconds forward" does. It can open the previous or next part. */
export function skipAction({
  direction,
  index,
  count,
  position,
  duration,
  previousDuration = 0,
}: SkipActionInput): SkipAction {
  if (duration <= 0) return { type: 'none' };
  if (direction === 'back') {
    const backTargetSeconds = position - SKIP_SECONDS;
    if (backTargetSeconds >= 0) return { type: 'seek', seconds: backTargetSeconds };
    if (index === 0) return { type: 'seek', seconds: 0 };
    return { type: 'previous', seconds: clampScrub(previousDuration + backTargetSeconds, previousDuration) };
  }
  const isLastPart = index >= count - 1;
  if (!isLastPart) {
    const remainingSeconds = duration - position;
    return remainingSeconds > SKIP_SECONDS ? { type: 'seek', seconds: position + SKIP_SECONDS } : { type: 'next' };
  }
  const forwardTargetSeconds = Math.min(position + SKIP_SECONDS, getMaxPosition(duration));
  return forwardTargetSeconds > position ? { type: 'seek', seconds: forwardTargetSeconds } : { type: 'none' };
}
