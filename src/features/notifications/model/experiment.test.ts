import { expect, it } from 'vitest';
import { type AskedSoFar, type ExperimentRecord, mayAsk, pickPushPermissionVariant } from './experiment';

const DAY = 24 * 60 * 60_000;
const now = Date.parse('2027-03-29T18:00:00Z');
const ago = (age: number) => new Date(now - age).toISOString();

const nothing = { askedAt: null, reaskedAt: null, localVariant: null };
const fresh: ExperimentRecord = {
  variant: 'B',
  createdAt: ago(DAY),
  shownAt: null,
  shownTrigger: null,
  seenAt: null,
  convertedAt: null,
  outcome: null,
  reaskCount: 0,
};
const known = (row: Partial<ExperimentRecord>): AskedSoFar => ({ row: { ...fresh, ...row }, local: nothing, now });
const offline = (local: Partial<AskedSoFar['local']>): AskedSoFar => ({
  local: { ...nothing, localVariant: 'B', ...local },
  now,
});

/** Of the occasions "moment", "any", "B" and "C": those on which she is asked. */
it.each([
  ['a new user', known({}), 'moment B'],
  ['one who was passed over for 14 days', known({ createdAt: ago(14 * DAY + 1) }), 'moment any B'],
  ['one who has just said "not now"', known({ shownAt: ago(6 * DAY), outcome: 'dismissed' }), ''],
  ['one who said so to the minute a week ago', known({ shownAt: ago(7 * DAY), outcome: 'dismissed' }), ''],
  ['one who said so over a week ago', known({ shownAt: ago(7 * DAY + 1), outcome: 'dismissed' }), 'moment any B'],
  ['one who said so twice', known({ shownAt: ago(30 * DAY), outcome: 'dismissed', reaskCount: 1 }), ''],
  ['one who never answered', known({ shownAt: ago(30 * DAY) }), ''],
  ['one whose phone refused', known({ shownAt: ago(30 * DAY), outcome: 'denied' }), ''],
  ['one who had allowed them before', known({ outcome: 'already_granted' }), ''],
  ['nobody known yet', { local: nothing, now }, ''],
  ['one without a server', offline({}), 'moment any B'],
  ['one without a server, asked 6 days ago', offline({ askedAt: ago(6 * DAY) }), ''],
  ['one without a server, asked 8 days ago', offline({ askedAt: ago(8 * DAY) }), 'moment any B'],
  ['one without a server, asked twice', offline({ askedAt: ago(30 * DAY), reaskedAt: ago(20 * DAY) }), ''],
])('asks %s at the right occasions', (_, asked, occasions) => {
  const triggers = ['moment', 'any', 'B', 'C'] as const;
  expect(triggers.filter((trigger) => mayAsk(trigger, asked)).join(' ')).toBe(occasions);
});

it('draws each variant as often as the others', () => {
  const draws = [0, 0.2499, 0.25, 0.5, 0.7499, 0.75, 0.9999].map((value) => pickPushPermissionVariant(() => value));
  expect(draws).toEqual(['A', 'A', 'B', 'C', 'C', 'D', 'D']);
});
