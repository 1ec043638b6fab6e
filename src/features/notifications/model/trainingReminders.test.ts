import { expect, it } from 'vitest';
import { createTestRun } from './createTestRun';
import { parseReminderTime } from './reminderSettings';
import { desiredTrainingReminders, nextReminderLabel, reconcileTrainingReminders } from './trainingReminders';

const toMs = (local: string) => new Date(local).getTime();
const noRestDays = (days: number) => Array(days).fill(0);

type Runs = Parameters<typeof desiredTrainingReminders>[0]['activePrograms'];

const planReminders = (activePrograms: Runs, now: string, time = '18:00', on = true) =>
  desiredTrainingReminders({ activePrograms, settings: { on, time }, now: toMs(now) });

/** Returns texts such as "07-05 16:00", in UTC, which has no daylight saving time. */
const getUtcTimes = (reminders: ReturnType<typeof planReminders>) =>
  reminders.map(({ triggerAt }) => new Date(triggerAt).toISOString().slice(5, 16).replace('T', ' '));

it.each([
  ['7:05', { hours: 7, minutes: 5 }],
  ['07:05', { hours: 7, minutes: 5 }],
  ['23:59', { hours: 23, minutes: 59 }],
  ['24:00', null],
  ['07:60', null],
  ['7:5', null],
  ['007:00', null],
  ['7.05', null],
  ['', null],
])('parses the time "%s"', (text, time) => {
  expect(parseReminderTime(text)).toEqual(time);
});

it('keeps the time of day when the clocks change in spring', () => {
  const reminders = planReminders([createTestRun('a', '2027-03-27T08:00', noRestDays(3))], '2027-03-27T08:00');
  expect(getUtcTimes(reminders)).toEqual(['03-27 17:00', '03-28 16:00', '03-29 16:00']);
});

it('keeps the time of day when the clocks change in autumn, and one hour occurs twice', () => {
  const reminders = planReminders([createTestRun('a', '2027-10-30T00:10', noRestDays(3))], '2027-10-30T00:10', '02:30');
  expect(getUtcTimes(reminders)).toEqual(['10-30 00:30', '10-31 00:30', '11-01 01:30']);
});

it('moves a reminder by an hour if its time does not exist on the day of the clock change in spring', () => {
  const reminders = planReminders([createTestRun('a', '2027-03-27T00:10', noRestDays(3))], '2027-03-27T00:10', '02:30');
  expect(getUtcTimes(reminders)).toEqual(['03-27 01:30', '03-28 01:30', '03-29 00:30']);
});

it('plans reminders for 14 days, and for today only before the chosen time', () => {
  const run = createTestRun('a', '2027-03-20T08:00', noRestDays(30));
  expect(planReminders([run], '2027-03-20T17:59')).toHaveLength(14);
  const later = planReminders([run], '2027-03-20T18:00');
  expect(later).toHaveLength(13);
  expect(later[0]?.identifier).toBe('training-reminder:2027-03-21');
  expect(later.at(-1)?.identifier).toBe('training-reminder:2027-04-02');
});

it('names the training and its plan', () => {
  const [reminder] = planReminders([createTestRun('a', '2027-01-05T08:00', [0])], '2027-01-05T08:00');
  expect(reminder).toEqual({
    identifier: 'training-reminder:2027-01-05',
    triggerAt: toMs('2027-01-05T18:00'),
    content: {
      title: 'Czas na trening',
      body: 'Dzień 1 - Plan a',
      data: { trainingId: 'a1', programId: 'a', at: '2027-01-05T17:00:00.000Z' },
    },
    programTitles: ['Plan a'],
  });
});

it('combines the trainings of one day, and opens the first one', () => {
  const runs = [createTestRun('a', '2027-01-05T08:00', [1, 0]), createTestRun('b', '2027-01-05T08:00', [0, 0, 0])];
  const reminders = planReminders(runs, '2027-01-05T08:00');
  expect(reminders.map(({ content }) => [content.body, content.data.trainingId])).toEqual([
    ['Dziś w planie: Plan a, Plan b', 'a1'],
    ['Dzień 2 - Plan b', 'b2'],
    ['Dziś w planie: Plan a, Plan b', 'a2'],
  ]);
});

it('plans no reminder for today after the user has finished a training', () => {
  const run = createTestRun('a', '2027-01-01T08:00', [0, 0, 0]);
  expect(planReminders([run], '2027-01-05T10:00')[0]?.identifier).toBe('training-reminder:2027-01-05');
  const done = {
    ...run,
    completedTrainingIds: ['a1'],
    completedTrainings: [{ trainingId: 'a1', completedAt: '2027-01-05T09:00:00Z' }],
  };
  expect(planReminders([done], '2027-01-05T10:01').map(({ identifier }) => identifier)).toEqual([
    'training-reminder:2027-01-06',
    'training-reminder:2027-01-07',
  ]);
});

it.each([
  ['if they are switched off', [createTestRun('a', '2027-01-05', [0])], '18:00', false],
  ['if the chosen time is invalid', [createTestRun('a', '2027-01-05', [0])], '24:00', true],
  ['for a challenge', [createTestRun('a', '2027-01-05', [0], { program: { kind: 'challenge' } })], '18:00', true],
  ['for a live training', [createTestRun('a', '2027-01-05', [0], { days: { dayType: 'live' } })], '18:00', true],
])('plans no reminder %s', (_, runs, time, on) => {
  expect(planReminders(runs, '2027-01-05T08:00', time, on)).toEqual([]);
});

it('changes only reminders that differ, and ignores reminders of another kind', () => {
  const desired = planReminders([createTestRun('a', '2027-01-05T08:00', [0, 0, 0])], '2027-01-05T08:00');
  const [first, second, third] = desired.map(({ identifier, content }) => ({ identifier, content }));
  if (!first || !second || !third) throw new Error('three are planned');
  const moved = { ...second, content: { ...second.content, data: { ...second.content.data, at: 'another hour' } } };
  const outdated = { ...third, identifier: 'training-reminder:2027-02-01' };
  const live = { ...third, identifier: 'challenge:7:8' };
  const { cancel, schedule } = reconcileTrainingReminders([first, moved, outdated, live], desired);
  expect(cancel).toEqual([second.identifier, outdated.identifier]);
  expect(schedule).toEqual(desired.slice(1));
});

it.each([
  ['2026-11-07T09:00', 'dziś, 18:00 · Plan a'],
  ['2026-11-06T23:00', 'jutro, sb 07.11, 18:00 · Plan a'],
  ['2026-11-05T23:00', 'sb 07.11, 18:00 · Plan a'],
])('describes the next reminder on %s', (now, label) => {
  const [reminder] = planReminders([createTestRun('a', '2026-11-07T00:00', [0])], now);
  expect(reminder && nextReminderLabel(reminder, toMs(now))).toBe(label);
});
