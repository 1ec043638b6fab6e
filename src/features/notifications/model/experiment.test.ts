import { expect, it } from 'vitest';
import { type ExperimentRecord, type PromptHistory, pickPushPermissionVariant, shouldShowPrompt } from './experiment';

const MS_PER_DAY = 24 * 60 * 60_000;
const now = Date.parse('2027-03-29T18:00:00Z');
const isoTimeBeforeNow = (age: number) => new Date(now - age).toISOString();

const emptyDeviceRecord = { askedAt: null, reaskedAt: null, localVariant: null };
const newServerRecord: ExperimentRecord = {
  variant: 'B',
  createdAt: isoTimeBeforeNow(MS_PER_DAY),
  shownAt: null,
  shownTrigger: null,
  seenAt: null,
  convertedAt: null,
  outcome: null,
  reaskCount: 0,
};
const historyWithServerRecord = (serverRecord: Partial<ExperimentRecord>): PromptHistory => ({
  serverRecord: { ...newServerRecord, ...serverRecord },
  deviceRecord: emptyDeviceRecord,
  now,
});
const historyWithoutServerRecord = (deviceRecord: Partial<PromptHistory['deviceRecord']>): PromptHistory => ({
  deviceRecord: { ...emptyDeviceRecord, localVariant: 'B', ...deviceRecord },
  now,
});

/**
 * The last column contains the triggers at which the prompt appears. The test tries the triggers "moment", "any", "B"
 * and "C".
 */
it.each([
  ['a new user', historyWithServerRecord({}), 'moment B'],
  [
    'a user who was not asked for 14 days',
    historyWithServerRecord({ createdAt: isoTimeBeforeNow(14 * MS_PER_DAY + 1) }),
    'moment any B',
  ],
  [
    'a user who dismissed the prompt 6 days ago',
    historyWithServerRecord({ shownAt: isoTimeBeforeNow(6 * MS_PER_DAY), outcome: 'dismissed' }),
    '',
  ],
  [
    'a user who dismissed the prompt exactly a week ago',
    historyWithServerRecord({ shownAt: isoTimeBeforeNow(7 * MS_PER_DAY), outcome: 'dismissed' }),
    '',
  ],
  [
    'a user who dismissed the prompt more than a week ago',
    historyWithServerRecord({ shownAt: isoTimeBeforeNow(7 * MS_PER_DAY + 1), outcome: 'dismissed' }),
    'moment any B',
  ],
  [
    'a user who dismissed the prompt twice',
    historyWithServerRecord({ shownAt: isoTimeBeforeNow(30 * MS_PER_DAY), outcome: 'dismissed', reaskCount: 1 }),
    '',
  ],
  [
    'a user who saw the prompt but never answered it',
    historyWithServerRecord({ shownAt: isoTimeBeforeNow(30 * MS_PER_DAY) }),
    '',
  ],
  [
    'a user who denied the permission',
    historyWithServerRecord({ shownAt: isoTimeBeforeNow(30 * MS_PER_DAY), outcome: 'denied' }),
    '',
  ],
  ['a user who had already allowed notifications', historyWithServerRecord({ outcome: 'already_granted' }), ''],
  ['a user without a variant', { deviceRecord: emptyDeviceRecord, now }, ''],
  ['a user without a connection', historyWithoutServerRecord({}), 'moment any B'],
  [
    'a user without a connection, asked 6 days ago',
    historyWithoutServerRecord({ askedAt: isoTimeBeforeNow(6 * MS_PER_DAY) }),
    '',
  ],
  [
    'a user without a connection, asked 8 days ago',
    historyWithoutServerRecord({ askedAt: isoTimeBeforeNow(8 * MS_PER_DAY) }),
    'moment any B',
  ],
  [
    'a user without a connection, asked twice',
    historyWithoutServerRecord({
      askedAt: isoTimeBeforeNow(30 * MS_PER_DAY),
      reaskedAt: isoTimeBeforeNow(20 * MS_PER_DAY),
    }),
    '',
  ],
])('shows the prompt to %s only at the expected triggers', (_, history, expectedTriggers) => {
  const triggers = ['moment', 'any', 'B', 'C'] as const;
  expect(triggers.filter((trigger) => shouldShowPrompt(trigger, history)).join(' ')).toBe(expectedTriggers);
});

it('picks each variant with the same probability', () => {
  const variants = [0, 0.2499, 0.25, 0.5, 0.7499, 0.75, 0.9999].map((value) => pickPushPermissionVariant(() => value));
  expect(variants).toEqual(['A', 'A', 'B', 'C', 'C', 'D', 'D']);
});
