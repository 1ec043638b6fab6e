/**
 * A JavaScript timer can't run for more than 24 days, and it fires late if the device was asleep. So a long wait is
 * split into timers of at most 6 hours.
 */
const MAX_TIMER_MS = 21_600_000;

/**
 * Calls `callback` at `time`, which is in milliseconds since 1970. If that time has passed, the call is immediate.
 * Returns a function that cancels the call.
 */
export function runAtTime(time: number, callback: () => void): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const startTimer = () => {
    const remainingMs = time - Date.now();
    if (remainingMs <= 0) callback();
    else timer = setTimeout(startTimer, Math.min(remainingMs, MAX_TIMER_MS));
  };
  startTimer();
  return () => clearTimeout(timer);
}
