import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { getServerClockAheadMs, getServerNow, updateServerTime } from './serverTime';

const NOON = Date.parse('2027-03-05T12:00:00Z');
const MS_PER_MINUTE = 60_000;
const MS_PER_HOUR = 60 * MS_PER_MINUTE;

/** Simulates a response that the server writes at noon, while the clock of the device shows `deviceClockTime`. */
function simulateResponse({ deviceClockTime, durationMs = 300 }: { deviceClockTime: number; durationMs?: number }) {
  vi.setSystemTime(deviceClockTime);
  vi.advanceTimersByTime(durationMs);
  updateServerTime(new Date(NOON).toUTCString(), deviceClockTime);
}
const expectServerNowToBeNoon = () => expect(Math.abs(getServerNow() - NOON)).toBeLessThan(2000);

beforeEach(() => {
  vi.useFakeTimers();
  simulateResponse({ deviceClockTime: NOON });
});
afterEach(() => vi.useRealTimers());

test.each([
  ['an hour slow', -MS_PER_HOUR],
  ['an hour fast', MS_PER_HOUR],
  ['weeks fast', 700 * MS_PER_HOUR],
])('returns the time of the server when the clock of the device is %s', (_, clockErrorMs) => {
  simulateResponse({ deviceClockTime: NOON + clockErrorMs });
  expectServerNowToBeNoon();
});

test('ignores the delay of a slow response, and keeps the difference between the clocks that it already knows', () => {
  simulateResponse({ deviceClockTime: NOON - 5 * MS_PER_MINUTE, durationMs: 10 * MS_PER_MINUTE });
  expect(getServerClockAheadMs()).toBe(0);
  simulateResponse({ deviceClockTime: NOON - MS_PER_HOUR });
  const knownAheadMs = getServerClockAheadMs();
  simulateResponse({ deviceClockTime: NOON - MS_PER_HOUR, durationMs: 9000 });
  expect(getServerClockAheadMs()).toBe(knownAheadMs);
});

test.each([
  ['has corrected a slow clock', -MS_PER_HOUR, 0],
  ['has corrected a fast clock', MS_PER_HOUR, 0],
  ['has set a correct clock back', 0, -MS_PER_HOUR],
])('returns the time of the server after the user %s', (_, clockErrorBeforeMs, clockErrorAfterMs) => {
  simulateResponse({ deviceClockTime: NOON + clockErrorBeforeMs });
  vi.setSystemTime(NOON + clockErrorAfterMs);
  expectServerNowToBeNoon();
});

test('returns the time of the server after the device was asleep for an hour', () => {
  simulateResponse({ deviceClockTime: NOON - 2 * MS_PER_HOUR });
  vi.setSystemTime(NOON - MS_PER_HOUR);
  expect(Math.abs(getServerNow() - NOON - MS_PER_HOUR)).toBeLessThan(2000);
});

test('ignores a response without a valid date', () => {
  updateServerTime(null, Date.now());
  updateServerTime('odd', Date.now());
  expect(getServerClockAheadMs()).toBe(0);
});
