import type { BarDatum } from '@melvoras/design/kit';
import { formatDayMonth } from '@/platform/calendar';
import { type ChartRange, progressCopy as copy } from './copy';
import type { ProgressStats } from './stats';

/**
 * Returns the bars of the chart, a summary that is shown under it, and `spoken`, a description for the screen reader.
 */
export function buildChart(stats: ProgressStats, range: ChartRange) {
  const daysInRange = stats[range];
  const trainingCount = daysInRange.reduce((sum, { count }) => sum + count, 0);
  const summary = copy.summary(range, trainingCount, stats.monthIndex);
  const bars: BarDatum[] = daysInRange.map(({ start, label, count, current }) => ({
    key: start.toISOString(),
    label: current && range === 'week' ? copy.today : label,
    value: count,
    current,
  }));
  const dayDescriptions = daysInRange
    .filter(({ future }) => !future)
    .map(({ start, label, count, current }) => {
      const date = range === 'week' ? `${label} ${formatDayMonth(start)}` : formatDayMonth(start);
      return copy.bar(current ? copy.today : date, count);
    });
  return { bars, summary, spoken: [summary, ...dayDescriptions].join('. ') };
}
