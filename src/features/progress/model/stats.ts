import type { ProgramHistoryEntry, Training } from '@/data/records';
import { addDays, dayNumber, startOfDay, startOfWeek } from '@/platform/calendar';
import { dayStreak } from './streak';

/** One bar of a chart. */
export type ProgressDay = { label: string; start: Date; count: number; current: boolean; future: boolean };

export type ProgressStats = {
  trainings: number;
  activeDays: number;
  completedPlans: number;
  minutes: number;
  dayStreak: number;
  /** Monday first. */
  week: ProgressDay[];
  month: ProgressDay[];
  /** 0 for January. */
  monthIndex: number;
};

/** Monday first. */
export const WEEKDAYS = ['pn', 'wt', 'śr', 'cz', 'pt', 'sb', 'nd'];

/** A stream may be planned long; nobody trains longer than this. */
const LIVE_DAY_MAX_MINUTES = 90;

export const countedMinutes = (training: Training) =>
  training.dayType === 'live' ? Math.min(training.duration, LIVE_DAY_MAX_MINUTES) : training.duration;

export const hasProgress = (history: ProgramHistoryEntry[] | undefined) =>
  history?.some((entry) => entry.completedTrainings.length > 0) ?? false;

export const isEmptyProgress = (stats: ProgressStats) => stats.trainings === 0 && stats.completedPlans === 0;

/** Today and every seventh day carry their number, except where the two would touch. */
export const monthDayLabel = (day: number, today: number) =>
  day === today || (day % 7 === 1 && Math.abs(day - today) > 2);

/** "6 h 15 min" */
export function duration(minutes: number): string {
  const hours = Math.floor(minutes / 60);
  const rest = minutes % 60;
  if (hours === 0) return `${rest} min`;
  return rest === 0 ? `${hours} h` : `${hours} h ${rest} min`;
}

export function progressStatsFrom(history: ProgramHistoryEntry[], now: number): ProgressStats {
  const countOn = new Map<number, number>();
  let trainings = 0;
  let minutes = 0;
  for (const entry of history) {
    const minutesOf = new Map(entry.program?.trainings.map((training) => [training.id, countedMinutes(training)]));
    for (const { trainingId, completedAt } of entry.completedTrainings) {
      const day = dayNumber(completedAt);
      if (Number.isNaN(day)) continue;
      trainings++;
      minutes += minutesOf.get(trainingId) ?? 0;
      countOn.set(day, (countOn.get(day) ?? 0) + 1);
    }
  }

  const today = startOfDay(now);
  const monday = startOfWeek(now);
  const first = addDays(today, 1 - today.getDate());
  const daysInMonth = new Date(today.getFullYear(), today.getMonth() + 1, 0).getDate();

  const bar = (start: Date, label: string): ProgressDay => {
    const future = start > today;
    const count = future ? 0 : (countOn.get(dayNumber(start)) ?? 0);
    return { label, start, count, current: dayNumber(start) === dayNumber(today), future };
  };

  return {
    trainings,
    activeDays: countOn.size,
    completedPlans: history.filter((entry) => entry.completedAt).length,
    minutes,
    dayStreak: dayStreak(history, now),
    week: WEEKDAYS.map((label, i) => bar(addDays(monday, i), label)),
    month: Array.from({ length: daysInMonth }, (_, i) =>
      bar(addDays(first, i), monthDayLabel(i + 1, today.getDate()) ? String(i + 1) : ''),
    ),
    monthIndex: today.getMonth(),
  };
}
