import { expect, it } from 'vitest';
import { type ExperimentRecord, type PromptHistory, pickPushPermissionVariant, shouldAsk } from './experiment';

const DAY = 24 * 60 * 60_000;
const now = Date.parse('2027-03-29T18:00:00Z');
const timeAgo = (age: number) => new Date(now - age).toISOString();

const emptyLocalRecord = { askedAt: null, reaskedAt: null, localVariant: null };
const newRow: ExperimentRecord = {
  variant: 'B',
  createdAt: timeAgo(DAY),
  shownAt: null,
  shownTrigger: null,
  seenAt: null,
  convertedAt: null,
  outcome: null,
  reaskCount: 0,
};
const historyWithRow = (row: Partial<ExperimentRecord>): PromptHistory => ({
  row: { ...newRow, ...row },
  local: emptyLocalRecord,
  now,
});
const historyWithoutRow = (local: Partial<PromptHistory['local']>): PromptHistory => ({
  local: { ...emptyLocalRecord, localVariant: 'B', ...local },
  now,
});

/** The last column contains those of the triggers "moment", "any", "B" and "C" at which the user is asked. */
it.each([
  ['a new user', historyWithRow({}), 'moment B'],
  ['a user who was not asked for 14 days', historyWithRow({ createdAt: timeAgo(14 * DAY + 1) }), 'moment any B'],
  [
    'a user who dismissed the prompt 6 days ago',
    historyWithRow({ shownAt: timeAgo(6 * DAY), outcome: 'dismissed' }),
    '',
  ],
  [
    'a user who dismissed it exactly a week ago',
    historyWithRow({ shownAt: timeAgo(7 * DAY), outcome: 'dismissed' }),
    '',
  ],
  [
    'a user who dismissed it more than a week ago',
    historyWithRow({ shownAt: timeAgo(7 * DAY + 1), outcome: 'dismissed' }),
    'moment any B',
  ],
  [
    'a user who dismissed it twice',
    historyWithRow({ shownAt: timeAgo(30 * DAY), outcome: 'dismissed', reaskCount: 1 }),
    '',
  ],
  ['a user who never answered', historyWithRow({ shownAt: timeAgo(30 * DAY) }), ''],
  ['a user who denied the permission', historyWithRow({ shownAt: timeAgo(30 * DAY), outcome: 'denied' }), ''],
  ['a user who had already allowed notifications', historyWithRow({ outcome: 'already_granted' }), ''],
  ['a user without a variant', { local: emptyLocalRecord, now }, ''],
  ['a user without a connection', historyWithoutRow({}), 'moment any B'],
  ['a user without a connection, asked 6 days ago', historyWithoutRow({ askedAt: timeAgo(6 * DAY) }), ''],
  ['a user without a connection, asked 8 days ago', historyWithoutRow({ askedAt: timeAgo(8 * DAY) }), 'moment any B'],
  [
    'a user without a connection, asked twice',
    historyWithoutRow({ askedAt: timeAgo(30 * DAY), reaskedAt: timeAgo(20 * DAY) }),
    '',
  ],
])('asks %s at the right triggers', (_, history, expectedTriggers) => {
  const triggers = ['moment', 'any', 'B', 'C'] as const;
  expect(triggers.filter((trigger) => shouldAsk(trigger, history)).join(' ')).toBe(expectedTriggers);
});

it('picks each variant with the same probability', () => {
  const variants = [0, 0.2499, 0.25, 0.5, 0.7499, 0.75, 0.9999].map((value) => pickPushPermissionVariant(() => value));
  expect(variants).toEqual(['A', 'A', 'B', 'C', 'C', 'D', 'D']);
});
