/** The countdown between two parts; times in milliseconds, from a clock that nobody can set. */
export type BreakTimer = {
  totalMs: number;
  /** What was left at `since`, or while the countdown is held. */
  leftMs: number;
  /** When the countdown last began to run; null while it is held. */
  since: number | null;
};

export const BREAK_SECONDS = 10;

/** Every part but the last is followed by a break. */
export const opensBreak = (index: number, count: number) => index >= 0 && index < count - 1;

export function startBreak(since: number, seconds = BREAK_SECONDS): BreakTimer {
  return { totalMs: seconds * 1000, leftMs: seconds * 1000, since };
}

export function breakRemaining({ leftMs, since }: BreakTimer, now: number): number {
  const elapsed = since === null ? 0 : Math.max(0, now - since);
  return Math.max(0, leftMs - elapsed);
}

/** The very same record when nothing changes. */
export function setBreakRunning(timer: BreakTimer, running: boolean, at: number): BreakTimer {
  if (running === (timer.since !== null)) return timer;
  return running ? { ...timer, since: at } : { ...timer, leftMs: breakRemaining(timer, at), since: null };
}

export const breakOver = (timer: BreakTimer, now: number) => breakRemaining(timer, now) <= 0;

export const breakSecondsLeft = (timer: BreakTimer, now: number) => Math.ceil(breakRemaining(timer, now) / 1000);

/** The share of the break that is left; with reduced motion the ring moves once a second. */
export function breakRingFraction(timer: BreakTimer, now: number, reducedMotion: boolean): number {
  if (timer.totalMs <= 0) return 0;
  const left = reducedMotion ? breakSecondsLeft(timer, now) * 1000 : breakRemaining(timer, now);
  return Math.min(1, left / timer.totalMs);
}
