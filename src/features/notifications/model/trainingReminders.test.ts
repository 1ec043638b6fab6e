import { expect, it } from 'vitest';
import { createTestPlanRun } from './createTestPlanRun';
import { parseReminderTime } from './reminderSettings';
import { desiredTrainingReminders, nextReminderLabel, reconcileTrainingReminders } from './trainingReminders';

const parseLocalTime = (localTime: string) => new Date(localTime).getTime();
const createZeroRestDays = (trainingCount: number) => Array(trainingCount).fill(0);

type PlanRuns = Parameters<typeof desiredTrainingReminders>[0]['activePrograms'];

const getReminders = (activePrograms: PlanRuns, now: string, time = '18:00', on = true) =>
  desiredTrainingReminders({ activePrograms, settings: { on, time }, now: parseLocalTime(now) });

/** Example: "07-05 16:00". The times are in UTC, which has no daylight saving time. */
const formatUtcTimes = (reminders: ReturnType<typeof getReminders>) =>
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
  const reminders = getReminders(
    [createTestPlanRun('a', '2027-03-27T08:00', createZeroRestDays(3))],
    '2027-03-27T08:00',
  );
  expect(formatUtcTimes(reminders)).toEqual(['03-27 17:00', '03-28 16:00', '03-29 16:00']);
});

it('keeps the time of day when the clocks change in autumn, even if the hour occurs twice that day', () => {
  const reminders = getReminders(
    [createTestPlanRun('a', '2027-10-30T00:10', createZeroRestDays(3))],
    '2027-10-30T00:10',
    '02:30',
  );
  expect(formatUtcTimes(reminders)).toEqual(['10-30 00:30', '10-31 00:30', '11-01 01:30']);
});

it('moves a reminder by an hour if its time does not exist on the day of the clock change in spring', () => {
  const reminders = getReminders(
    [createTestPlanRun('a', '2027-03-27T00:10', createZeroRestDays(3))],
    '2027-03-27T00:10',
    '02:30',
  );
  expect(formatUtcTimes(reminders)).toEqual(['03-27 01:30', '03-28 01:30', '03-29 00:30']);
});

it('creates reminders for 14 days, and skips today if the chosen time has passed', () => {
  const run = createTestPlanRun('a', '2027-03-20T08:00', createZeroRestDays(30));
  expect(getReminders([run], '2027-03-20T17:59')).toHaveLength(14);
  const remindersFromTomorrow = getReminders([run], '2027-03-20T18:00');
  expect(remindersFromTomorrow).toHaveLength(13);
  expect(remindersFromTomorrow[0]?.identifier).toBe('training-reminder:2027-03-21');
  expect(remindersFromTomorrow.at(-1)?.identifier).toBe('training-reminder:2027-04-02');
});

it('contains the titles of the training and its plan', () => {
  const [reminder] = getReminders([createTestPlanRun('a', '2027-01-05T08:00', [0])], '2027-01-05T08:00');
  expect(reminder).toEqual({
    identifier: 'training-reminder:2027-01-05',
    triggerAt: parseLocalTime('2027-01-05T18:00'),
    content: {
      title: 'Czas na trening',
      body: 'Dzień 1 - Plan a',
      data: { trainingId: 'a1', programId: 'a', at: '2027-01-05T17:00:00.000Z' },
    },
    programTitles: ['Plan a'],
  });
});

it('combines the trainings of one day in one reminder, which opens the first training', () => {
  const runs = [
    createTestPlanRun('a', '2027-01-05T08:00', [1, 0]),
    createTestPlanRun('b', '2027-01-05T08:00', [0, 0, 0]),
  ];
  const reminders = getReminders(runs, '2027-01-05T08:00');
  expect(reminders.map(({ content }) => [content.body, content.data.trainingId])).toEqual([
    ['Dziś w planie: Plan a, Plan b', 'a1'],
    ['Dzień 2 - Plan b', 'b2'],
    ['Dziś w planie: Plan a, Plan b', 'a2'],
  ]);
});

it('creates no reminder for today after the user has finished a training', () => {
  const run = createTestPlanRun('a', '2027-01-01T08:00', [0, 0, 0]);
  expect(getReminders([run], '2027-01-05T10:00')[0]?.identifier).toBe('training-reminder:2027-01-05');
  const runWithFinishedTraining = {
    ...run,
    completedTrainingIds: ['a1'],
    completedTrainings: [{ trainingId: 'a1', completedAt: '2027-01-05T09:00:00Z' }],
  };
  expect(getReminders([runWithFinishedTraining], '2027-01-05T10:01').map(({ identifier }) => identifier)).toEqual([
    'training-reminder:2027-01-06',
    'training-reminder:2027-01-07',
  ]);
});

it.each([
  ['if the reminders are turned off', [createTestPlanRun('a', '2027-01-05', [0])], '18:00', false],
  ['if the chosen time is invalid', [createTestPlanRun('a', '2027-01-05', [0])], '24:00', true],
  ['for a challenge', [createTestPlanRun('a', '2027-01-05', [0], { program: { kind: 'challenge' } })], '18:00', true],
  ['for a live training', [createTestPlanRun('a', '2027-01-05', [0], { days: { dayType: 'live' } })], '18:00', true],
])('creates no reminder %s', (_, runs, time, on) => {
  expect(getReminders(runs, '2027-01-05T08:00', time, on)).toEqual([]);
});

it('only replaces reminders that differ, and ignores other kinds of reminders', () => {
  const desiredReminders = getReminders([createTestPlanRun('a', '2027-01-05T08:00', [0, 0, 0])], '2027-01-05T08:00');
  const [firstReminder, secondReminder, thirdReminder] = desiredReminders.map(({ identifier, content }) => ({
    identifier,
    content,
  }));
  if (!firstReminder || !secondReminder || !thirdReminder) throw new Error('three are planned');
  const reminderAtOldTime = {
    ...secondReminder,
    content: { ...secondReminder.content, data: { ...secondReminder.content.data, at: 'another hour' } },
  };
  const outdatedReminder = { ...thirdReminder, identifier: 'training-reminder:2027-02-01' };
  const challengeReminder = { ...thirdReminder, identifier: 'challenge:7:8' };
  const { cancel, schedule } = reconcileTrainingReminders(
    [firstReminder, reminderAtOldTime, outdatedReminder, challengeReminder],
    desiredReminders,
  );
  expect(cancel).toEqual([secondReminder.identifier, outdatedReminder.identifier]);
  expect(schedule).toEqual(desiredReminders.slice(1));
});

it.each([
  ['2026-11-07T09:00', 'dziś, 18:00 · Plan a'],
  ['2026-11-06T23:00', 'jutro, sb 07.11, 18:00 · Plan a'],
  ['2026-11-05T23:00', 'sb 07.11, 18:00 · Plan a'],
])('describes the next reminder on %s', (now, label) => {
  const [reminder] = getReminders([createTestPlanRun('a', '2026-11-07T00:00', [0])], now);
  expect(reminder && nextReminderLabel(reminder, parseLocalTime(now))).toBe(label);
});
