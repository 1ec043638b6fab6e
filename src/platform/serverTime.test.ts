import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { getServerAheadMs, serverNow, updateServerTime } from './serverTime';

const NOON = Date.parse('2027-03-05T12:00:00Z');
const MINUTE = 60_000;
const HOUR = 60 * MINUTE;

/** Simulates a response that the server writes at noon, while the clock of the device shows `deviceTime`. */
function simulateResponse({ deviceTime, durationMs = 300 }: { deviceTime: number; durationMs?: number }) {
  vi.setSystemTime(deviceTime);
  vi.advanceTimersByTime(durationMs);
  updateServerTime(new Date(NOON).toUTCString(), deviceTime);
}
const expectNoon = () => expect(Math.abs(serverNow() - NOON)).toBeLessThan(2000);

beforeEach(() => {
  vi.useFakeTimers();
  simulateResponse({ deviceTime: NOON });
});
afterEach(() => vi.useRealTimers());

test.each([
  ['an hour slow', -HOUR],
  ['an hour fast', HOUR],
  ['weeks fast', 700 * HOUR],
])('returns the time of the server when the clock of the device is %s', (_, errorMs) => {
  simulateResponse({ deviceTime: NOON + errorMs });
  expectNoon();
});

test('ignores the delay of a slow response, and keeps a known difference between the clocks', () => {
  simulateResponse({ deviceTime: NOON - 5 * MINUTE, durationMs: 10 * MINUTE });
  expect(getServerAheadMs()).toBe(0);
  simulateResponse({ deviceTime: NOON - HOUR });
  const aheadMs = getServerAheadMs();
  simulateResponse({ deviceTime: NOON - HOUR, durationMs: 9000 });
  expect(getServerAheadMs()).toBe(aheadMs);
});

test.each([
  ['has corrected a slow clock', -HOUR, 0],
  ['has corrected a fast clock', HOUR, 0],
  ['has set a correct clock back', 0, -HOUR],
])('returns the time of the server after the user %s', (_, before, after) => {
  simulateResponse({ deviceTime: NOON + before });
  vi.setSystemTime(NOON + after);
  expectNoon();
});

test('returns the time of the server after the device was asleep for an hour', () => {
  simulateResponse({ deviceTime: NOON - 2 * HOUR });
  vi.setSystemTime(NOON - HOUR);
  expect(Math.abs(serverNow() - NOON - HOUR)).toBeLessThan(2000);
});

test('ignores a response without a valid date', () => {
  updateServerTime(null, Date.now());
  updateServerTime('odd', Date.now());
  expect(getServerAheadMs()).toBe(0);
});
