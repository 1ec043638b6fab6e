import type { Achievement } from '@/data/award';

export type TileState = 'earned' | 'locked' | 'secret';

type Held = Pick<Achievement, 'awardedAt' | 'secret'>;

export function tileState({ awardedAt, secret }: Held): TileState {
  if (awardedAt) return 'earned';
  return secret ? 'secret' : 'locked';
}

export const earnedCount = (items: Held[]) => ({
  earned: items.filter(({ awardedAt }) => awardedAt).length,
  total: items.length,
});

const warsawDay = new Intl.DateTimeFormat('pl-PL', {
  timeZone: 'Europe/Warsaw',
  day: '2-digit',
  month: '2-digit',
  year: 'numeric',
});

/** "01.07.2025"; nothing for no valid time. */
export function awardedDate(time: string): string {
  const date = new Date(time);
  return Number.isNaN(date.getTime()) ? '' : warsawDay.format(date);
}

const SUMMARY_BADGES = 5;

/** Those that she has earned come first, then the next ones to earn. */
export const summaryBadges = (badges: Achievement[]): Achievement[] =>
  badges
    .toSorted((a, b) => Number(!a.awardedAt) - Number(!b.awardedAt) || a.sortOrder - b.sortOrder)
    .slice(0, SUMMARY_BADGES);
