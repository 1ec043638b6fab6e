/**
 * Smaller differences between the clocks of the server and the device are ignored. A slow response can cause them, and
 * a few seconds don't matter to users.
 */
const CLOCK_TOLERANCE_MS = 20_000;

/** How far the server's clock was ahead of the device's clock at the last response. */
let lastServerAheadMs = 0;
/** The result of `getClockOffsetMs` at the last response. */
let lastClockOffsetMs = Number.NEGATIVE_INFINITY;
/**
 * The result changes when the user sets the device's clock, because `performance.now()` does not depend on that clock.
 */
const getClockOffsetMs = () => Date.now() - performance.now();

/** Returns how far the server's clock is ahead of the device's clock. Returns 0 if the device's clock is right. */
export function getServerClockAheadMs(): number {
  // `performance.now()` can stop while the device is asleep. Afterwards it looks as if the user had set the clock
  // forward. So a forward change only counts if it corrects a slow clock.
  const clockChangeMs = Math.round((getClockOffsetMs() - lastClockOffsetMs) / 1000) * 1000;
  const wasClockSetBack = clockChangeMs < -CLOCK_TOLERANCE_MS;
  const wasClockCorrected =
    lastServerAheadMs > CLOCK_TOLERANCE_MS && Math.abs(clockChangeMs - lastServerAheadMs) < CLOCK_TOLERANCE_MS;
  return wasClockSetBack || wasClockCorrected ? lastServerAheadMs - clockChangeMs : lastServerAheadMs;
}

/**
 * Returns the current time of the server, in milliseconds since 1970. Use it for the days of a plan and for live
 * trainings, because the device's clock can be wrong.
 */
export const getServerNow = (): number => Date.now() + getServerClockAheadMs();

/**
 * Updates the difference between the clocks. `dateHeader` is the `Date` header of a response. The server has written it
 * at some time between `requestedAt` and now.
 */
export function updateServerTime(dateHeader: string | null, requestedAt: number): void {
  const serverTime = Date.parse(dateHeader ?? '');
  if (Number.isNaN(serverTime)) return;
  const minAheadMs = serverTime - Date.now();
  // The header contains no milliseconds, so the server's time was up to one second later.
  const maxAheadMs = serverTime + 1000 - requestedAt;
  const isPossibleAheadMs = (aheadMs: number) =>
    aheadMs > minAheadMs - CLOCK_TOLERANCE_MS && aheadMs < maxAheadMs + CLOCK_TOLERANCE_MS;
  // The previous value is kept as long as it is possible. Otherwise the time would change slightly with every response.
  if (!isPossibleAheadMs(lastServerAheadMs)) lastServerAheadMs = isPossibleAheadMs(0) ? 0 : minAheadMs;
  lastClockOffsetMs = getClockOffsetMs();
}
