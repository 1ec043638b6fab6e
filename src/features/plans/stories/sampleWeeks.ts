import { addDays } from '@/platform/calendar';
import { dayLabel, rangeLabel } from '../model/copy';
import type { PlanDayItem, PlanWeek } from '../model/types';

type SampleDay = { minutes: number; detail: string } | null;

const REST_DAY = null;

/** The days of the sample plan "Siła bez sprzętu". */
const SAMPLE_PLAN_DAYS: SampleDay[] = [
  { minutes: 20, detail: 'Całe ciało na spokojny start' },
  { minutes: 25, detail: 'Nogi i pośladki' },
  { minutes: 25, detail: 'Ręce, plecy i brzuch' },
  REST_DAY,
  { minutes: 30, detail: 'Całe ciało, więcej powtórzeń' },
  REST_DAY,
  { minutes: 25, detail: 'Brzuch i plecy' },
  { minutes: 30, detail: 'Nogi i pośladki' },
  { minutes: 25, detail: 'Ręce i plecy' },
  REST_DAY,
  { minutes: 30, detail: 'Całe ciało' },
  { minutes: 30, detail: 'Brzuch i pośladki' },
  REST_DAY,
  { minutes: 35, detail: 'Wszystko, czego się nauczyłaś' },
];

const SAMPLE_PLAN_DAY_COUNT = SAMPLE_PLAN_DAYS.length;
export const SAMPLE_PLAN_TRAININGS = SAMPLE_PLAN_DAYS.filter(Boolean).length;
export const SAMPLE_PLAN_REST_DAYS = SAMPLE_PLAN_DAY_COUNT - SAMPLE_PLAN_TRAININGS;

type SampleWeeksOptions = {
  /** The date of day 1. */
  start: Date;
  /** The number of the current day. If it is missing, every training is finished. */
  today?: number;
  /** A break from the plan. It begins after day number `after` and lasts `days` days. */
  pause?: { after: number; days: number };
};

export function sampleWeeks(options?: SampleWeeksOptions): PlanWeek[] {
  const weeks: PlanWeek[] = [];
  let totalPauseDays = 0;
  SAMPLE_PLAN_DAYS.forEach((sampleDay, index) => {
    const day = index + 1;
    const weekNumber = Math.ceil(day / 7);
    const week = weeks[weekNumber - 1] ?? { number: weekNumber, items: [] };
    weeks[weekNumber - 1] = week;

    const date = options && addDays(options.start, index + totalPauseDays);
    week.items.push(createDayItem(day, sampleDay, date, options));
    if (date && options?.pause?.after === day) {
      const { days } = options.pause;
      week.items.push({ type: 'break', label: `Przerwa: ${rangeLabel(addDays(date, 1), addDays(date, days))}` });
      totalPauseDays += days;
    }
  });
  return weeks;
}

function createDayItem(day: number, sampleDay: SampleDay, date?: Date, options?: SampleWeeksOptions): PlanDayItem {
  const currentDay = options?.today ?? Number.POSITIVE_INFINITY;
  const dateFields = { date: date && dayLabel(date), isTomorrow: day === currentDay + 1 };
  if (!sampleDay) return { type: 'rest', day, ...dateFields };
  const status = day < currentDay ? 'done' : day === currentDay ? 'today' : 'upcoming';
  return { type: 'training', day, ...sampleDay, ...dateFields, status: options && status };
}

export const WEEKS_BEFORE = sampleWeeks();
export const WEEKS_IN_PROGRESS = sampleWeeks({
  start: new Date(2026, 9, 13),
  today: 8,
  pause: { after: 3, days: 2 },
});
export const WEEKS_JUST_STARTED = sampleWeeks({ start: new Date(2026, 9, 22), today: 1 });
export const WEEKS_DONE = sampleWeeks({ start: new Date(2026, 8, 28) });
