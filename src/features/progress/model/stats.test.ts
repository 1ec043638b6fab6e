import { describe, expect, it } from 'vitest';
import type { ProgramHistoryEntry } from '@/data/records';
import { duration, hasProgress, isEmptyProgress, monthDayLabel, progressStatsFrom } from './stats';

const createHistoryEntry = (completedTrainings: [string, string][], completedAt: string | null = null) =>
  ({
    activatedAt: '2026-10-01T08:00',
    deactivatedAt: null,
    completedAt,
    completedTrainings: completedTrainings.map(([trainingId, at]) => ({ trainingId, completedAt: at })),
    program: {
      kind: 'standard',
      trainings: [
        { id: 'workout', dayType: 'workout', duration: 120, order: 0, restDaysAfter: 0 },
        { id: 'live', dayType: 'live', duration: 120, order: 1, restDaysAfter: 0 },
      ],
    },
  }) as ProgramHistoryEntry;

const toMilliseconds = (time: string) => Date.parse(time);

describe('progressStatsFrom', () => {
  it('counts every completed training of every run', () => {
    const stats = progressStatsFrom(
      [
        createHistoryEntry([
          ['workout', '2026-10-05T23:55'],
          ['live', '2026-10-06T00:05'],
          ['removed', '2026-10-06T10:00'],
          ['workout', ''],
        ]),
        createHistoryEntry([['workout', '2026-10-06T12:00']], '2026-10-06T12:00'),
      ],
      toMilliseconds('2026-10-06T20:00'),
    );
    expect(stats).toMatchObject({ trainings: 4, activeDays: 2, completedPlans: 1, minutes: 330, monthIndex: 9 });
    expect(stats.week.map((day) => day.count)).toEqual([1, 3, 0, 0, 0, 0, 0]);
    expect(stats.month.slice(4, 7).map((day) => day.count)).toEqual([1, 3, 0]);
  });

  it.each([
    ['a Monday', '2026-10-05T00:00', 0, 6],
    ['a Sunday', '2026-10-11T23:59', 6, 0],
    ['the Sunday on which the clocks change', '2026-10-25T12:00', 6, 0],
  ])('marks today and the future days on %s', (_name, now, todayIndex, futureDayCount) => {
    const { week, month } = progressStatsFrom([], toMilliseconds(now));
    expect(week.findIndex((day) => day.current)).toBe(todayIndex);
    expect(week.filter((day) => day.future)).toHaveLength(futureDayCount);
    expect(month).toHaveLength(31);
    expect(month.map((day) => day.start.getDate())).toEqual(Array.from({ length: 31 }, (_, i) => i + 1));
  });

  it('counts a completion without a time as progress, but not in the statistics', () => {
    const historyWithoutTimes = [createHistoryEntry([['workout', '']])];
    expect([hasProgress(undefined), hasProgress([createHistoryEntry([])]), hasProgress(historyWithoutTimes)]).toEqual([
      false,
      false,
      true,
    ]);
    expect(isEmptyProgress(progressStatsFrom(historyWithoutTimes, toMilliseconds('2026-10-05T12:00')))).toBe(true);
  });
});

it.each([
  [26, 31, [1, 8, 15, 22, 26, 29]],
  [23, 31, [1, 8, 15, 23, 29]],
  [24, 31, [1, 8, 15, 24, 29]],
  [30, 31, [1, 8, 15, 22, 30]],
  [28, 28, [1, 8, 15, 22, 28]],
])('on day %i of a month with %i days, the bars with a label are %j', (today, daysInMonth, expectedLabelledDays) => {
  const allDays = Array.from({ length: daysInMonth }, (_, i) => i + 1);
  expect(allDays.filter((day) => monthDayLabel(day, today))).toEqual(expectedLabelledDays);
});

it.each([
  [0, '0 min'],
  [60, '1 h'],
  [375, '6 h 15 min'],
])('formats %i minutes as "%s"', (minutes, expectedText) => {
  expect(duration(minutes)).toBe(expectedText);
});
