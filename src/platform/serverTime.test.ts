import { afterEach, expect, test, vi } from 'vitest';
import { hearServerTime, serverAhead, serverNow } from './serverTime';

const NOON = Date.parse('2027-03-05T12:00:00Z');
const MINUTE = 60_000;

/** An answer that the server writes at noon, while her phone shows another time. */
function answer({ phone, takes = 300 }: { phone: number; takes?: number }) {
  vi.setSystemTime(phone + takes);
  hearServerTime(new Date(NOON).toUTCString(), phone);
}
afterEach(() => answer({ phone: NOON }));

test.each([
  ['an hour slow', -60 * MINUTE],
  ['an hour fast', 60 * MINUTE],
  ['weeks off', 30 * 24 * 60 * MINUTE],
])('a phone that is %s gets the time of the server', (_, off) => {
  answer({ phone: NOON + off });
  expect(Math.abs(serverNow() - NOON)).toBeLessThan(2000);
});

test('a slow line is no wrong clock, and the time does not jump with each answer', () => {
  answer({ phone: NOON - 5 * MINUTE, takes: 10 * MINUTE });
  expect(serverAhead()).toBe(0);
  answer({ phone: NOON - 60 * MINUTE });
  const known = serverAhead();
  answer({ phone: NOON - 60 * MINUTE, takes: 9000 });
  expect(serverAhead()).toBe(known);
});

test('an answer without its time changes nothing', () => {
  hearServerTime(null, Date.now());
  hearServerTime('odd', Date.now());
  expect(serverAhead()).toBe(0);
});
