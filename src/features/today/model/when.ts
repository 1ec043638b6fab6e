import { ON_WEEKDAY } from '@/features/plans/model/copy';
import { dayMonth, daysBetween } from '@/platform/calendar';

/** "dziś", "jutro" or "w czwartek"; `later` builds the words for the days after tomorrow. */
function words(date: Date, now: number, later: (weekday: string, daysAhead: number) => string): string {
  const daysAhead = daysBetween(now, date);
  if (daysAhead <= 0) return 'dziś';
  return daysAhead === 1 ? 'jutro' : later(ON_WEEKDAY[date.getDay()] ?? '', daysAhead);
}

/** "dziś", "jutro", "w czwartek 22.10" */
export const whenWords = (date: Date, now: number) => words(date, now, (weekday) => `${weekday} ${dayMonth(date)}`);

/** "dziś", "jutro", "w czwartek", from a week ahead on "w czwartek 29.10" */
export const nextWhen = (date: Date, now: number) =>
  words(date, now, (weekday, daysAhead) => (daysAhead < 7 ? weekday : `${weekday} ${dayMonth(date)}`));

/** "dziś o 18:00", "jutro o 18:00", "w czwartek o 18:00" */
export const liveWhen = (date: Date, now: number, time: string) =>
  `${words(date, now, (weekday) => weekday)} o ${time}`;
