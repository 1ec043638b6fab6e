/**
 * Smaller differences between the clocks are ignored. They can come from a slow response, and a few seconds don't
 * matter, for example when a live training opens.
 */
const TOLERANCE_MS = 20_000;

/** How far the server's clock was ahead of the device's clock at the last response. */
let lastAheadMs = 0;
/** The result of `gap` at the last response. */
let lastClockGapMs = Number.NEGATIVE_INFINITY;
/** Changes when the clock of the device is set, because `performance.now()` does not depend on that clock. */
const gap = () => Date.now() - performance.now();

/** Returns how far the server's clock is ahead of the device's clock. Returns 0 if the device's clock is right. */
export function getServerAheadMs(): number {
  // `performance.now()` may stop while the device is asleep. It then looks as if the user had set the clock forward. So
  // a change forward only counts if it corrects the clock.
  const movedMs = Math.round((gap() - lastClockGapMs) / 1000) * 1000;
  const wasSetBack = movedMs < -TOLERANCE_MS;
  const wasCorrected = lastAheadMs > TOLERANCE_MS && Math.abs(movedMs - lastAheadMs) < TOLERANCE_MS;
  return wasSetBack || wasCorrected ? lastAheadMs - movedMs : lastAheadMs;
}

/**
 * Returns the current time of the server, in milliseconds since 1970. Use it for the days of a plan and for live
 * trainings, because the device's clock may be wrong.
 */
export const serverNow = (): number => Date.now() + getServerAheadMs();

/**
 * Calculates how far the server's clock is ahead. The server has set `date`, the `Date` header of its response, at some
 * time between `requestedAt` and now.
 */
export function updateServerTime(date: string | null, requestedAt: number): void {
  const serverTime = Date.parse(date ?? '');
  if (Number.isNaN(serverTime)) return;
  const minAheadMs = serverTime - Date.now();
  // The header contains no milliseconds, so the server's time can be up to one second later.
  const maxAheadMs = serverTime + 1000 - requestedAt;
  const isPossible = (aheadMs: number) => aheadMs > minAheadMs - TOLERANCE_MS && aheadMs < maxAheadMs + TOLERANCE_MS;
  // The known value is kept as long as it is possible. Otherwise the time would change a little with every response.
  if (!isPossible(lastAheadMs)) lastAheadMs = isPossible(0) ? 0 : minAheadMs;
  lastClockGapMs = gap();
}
