/**
 * A JavaScript timer can't wait longer than 24 days, and it fires late if the device was asleep. So a long wait is
 * split into several timers of at most 6 hours.
 */
const MAX_TIMER_MS = 21_600_000;

/**
 * Calls `callback` at `targetTimeMs`, which is in milliseconds since 1970. Calls it immediately if this time has
 * already passed. Returns a function that cancels the call.
 */
export function runAtTime(targetTimeMs: number, callback: () => void): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const startNextTimer = () => {
    const remainingMs = targetTimeMs - Date.now();
    if (remainingMs <= 0) callback();
    else timer = setTimeout(startNextTimer, Math.min(remainingMs, MAX_TIMER_MS));
  };
  startNextTimer();
  return () => clearTimeout(timer);
}
