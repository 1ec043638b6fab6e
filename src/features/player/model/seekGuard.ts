/** After a seek the film still reports its old place for a moment; those reports would throw the playhead back. */
export type SeekGuard = { index: number; seconds: number; until: number };

export const SEEK_GUARD_MS = 1000;
export const SEEK_SETTLE_SECONDS = 1;

export const guardSeek = (index: number, seconds: number, now: number): SeekGuard => ({
  index,
  seconds,
  until: now + SEEK_GUARD_MS,
});

export const isLateReport = (guard: SeekGuard | null, index: number, seconds: number, now: number) =>
  guard?.index === index && now < guard.until && Math.abs(seconds - guard.seconds) > SEEK_SETTLE_SECONDS;
