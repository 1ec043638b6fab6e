import type { BarDatum } from '@melvoras/design/kit';
import { dayMonth } from '@/platform/calendar';
import { progressCopy as copy, type Range } from './copy';
import type { ProgressStats } from './stats';

/** The bars of a range, its summary, and what is heard in place of the bars. */
export function chartOf(stats: ProgressStats, range: Range) {
  const days = stats[range];
  const total = days.reduce((sum, { count }) => sum + count, 0);
  const summary = copy.summary(range, total, stats.monthIndex);
  const bars: BarDatum[] = days.map(({ start, label, count, current }) => ({
    key: start.toISOString(),
    label: current && range === 'week' ? copy.today : label,
    value: count,
    current,
  }));
  const spoken = days
    .filter(({ future }) => !future)
    .map(({ start, label, count, current }) => {
      const date = range === 'week' ? `${label} ${dayMonth(start)}` : dayMonth(start);
      return copy.bar(current ? copy.today : date, count);
    });
  return { bars, summary, spoken: [summary, ...spoken].join('. ') };
}
