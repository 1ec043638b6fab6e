import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { hearServerTime, serverAhead, serverNow } from './serverTime';

const NOON = Date.parse('2027-03-05T12:00:00Z');
const MINUTE = 60_000;
const HOUR = 60 * MINUTE;

/** An answer that the server writes at noon, while her phone shows another time. */
function answer({ phone, takes = 300 }: { phone: number; takes?: number }) {
  vi.setSystemTime(phone);
  vi.advanceTimersByTime(takes);
  hearServerTime(new Date(NOON).toUTCString(), phone);
}
const isNoon = () => expect(Math.abs(serverNow() - NOON)).toBeLessThan(2000);

beforeEach(() => {
  vi.useFakeTimers();
  answer({ phone: NOON });
});
afterEach(() => vi.useRealTimers());

test.each([
  ['an hour slow', -HOUR],
  ['an hour fast', HOUR],
  ['weeks off', 700 * HOUR],
])('a phone that is %s gets the time of the server', (_, off) => {
  answer({ phone: NOON + off });
  isNoon();
});

test('a slow line is no wrong clock, and the time does not jump with each answer', () => {
  answer({ phone: NOON - 5 * MINUTE, takes: 10 * MINUTE });
  expect(serverAhead()).toBe(0);
  answer({ phone: NOON - HOUR });
  const known = serverAhead();
  answer({ phone: NOON - HOUR, takes: 9000 });
  expect(serverAhead()).toBe(known);
});

test.each([
  ['a slow clock right', -HOUR, 0],
  ['a fast clock right', HOUR, 0],
  ['a right clock wrong', 0, -HOUR],
])('she may set %s in the middle of a live', (_, before, after) => {
  answer({ phone: NOON + before });
  vi.setSystemTime(NOON + after);
  isNoon();
});

test('after an hour of sleep the phone still knows how wrong its clock is', () => {
  answer({ phone: NOON - 2 * HOUR });
  vi.setSystemTime(NOON - HOUR);
  expect(Math.abs(serverNow() - NOON - HOUR)).toBeLessThan(2000);
});

test('an answer without its time changes nothing', () => {
  hearServerTime(null, Date.now());
  hearServerTime('odd', Date.now());
  expect(serverAhead()).toBe(0);
});
