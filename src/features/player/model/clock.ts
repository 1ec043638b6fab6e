import { mmss } from '@melvoras/design/words';

const HOUR = 3600;

/** 75 gives 1:15, 3725 gives 1:02:05. */
export function formatClock(seconds: number): string {
  const whole = Number.isFinite(seconds) ? Math.max(0, Math.floor(seconds)) : 0;
  return whole < HOUR ? mmss(whole) : `${Math.floor(whole / HOUR)}:${mmss(whole % HOUR).padStart(5, '0')}`;
}

const sum = (numbers: readonly number[]) => numbers.reduce((total, number) => total + number, 0);

/** How much of the whole training is done, from the lengths of its parts and the place in the current one. */
export function dayTime(durations: readonly number[], index: number, position: number) {
  const before = sum(durations.slice(0, Math.max(0, index)));
  const current = Math.max(0, durations[index] ?? 0);
  return { elapsed: before + Math.min(Math.max(position, 0), current), total: sum(durations) };
}

export type DayBarPill = { x: number; width: number; fill: number };

/** Widths in proportion to the parts' lengths, where none may fall below the least one. */
function pillWidths(weights: number[], room: number, least: number): number[] {
  if (least * weights.length >= room) return weights.map(() => room / weights.length);
  const pinned = new Set<number>();
  while (true) {
    const left = room - pinned.size * least;
    const weight = sum(weights.filter((_, i) => !pinned.has(i)));
    const equalShare = left / (weights.length - pinned.size);
    const widths = weights.map((own, i) => {
      if (pinned.has(i)) return least;
      return weight > 0 ? (left * own) / weight : equalShare;
    });
    const tooNarrow = widths.flatMap((width, i) => (width < least ? [i] : []));
    if (!tooNarrow.length) return widths;
    for (const i of tooNarrow) pinned.add(i);
  }
}

/** The day bar: one pill for each part, filled as far as it is done. */
export function dayBarPills(
  durations: readonly number[],
  index: number,
  fraction: number,
  width: number,
  { gap = 3, minWidth = 10 } = {},
): DayBarPill[] {
  const room = Math.max(0, width - gap * (durations.length - 1));
  const weights = durations.map((duration) => Math.max(0, duration));
  let x = 0;
  return pillWidths(weights, room, minWidth).map((share, i) => {
    const isLast = i === durations.length - 1;
    const pill = {
      x,
      // The row ends exactly at its width, whatever rounding did before.
      width: isLast ? Math.max(0, width - x) : share,
      fill: i === index ? Math.min(1, Math.max(0, fraction)) : Number(i < index),
    };
    x += share + gap;
    return pill;
  });
}
