import type { Achievement } from '@/data/award';
import type { Program } from '@/data/records';
import { achievementsCopy } from './copy';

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

/** Rewards come from plans: each says from which one. */
export const withWays = (items: Achievement[], programs: Program[]): Achievement[] =>
  items.map((item) => {
    if (item.kind !== 'reward' || item.howToEarn) return item;
    const finish = programs.find(({ reward }) => reward.onFinish?.rewardId === item.id);
    const start = programs.find(({ reward }) => reward.onStart?.rewardId === item.id);
    const { finishPlan, startPlan } = achievementsCopy;
    return { ...item, howToEarn: (start && startPlan(start.title)) ?? (finish && finishPlan(finish.title)) ?? null };
  });
