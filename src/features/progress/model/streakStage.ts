import { color } from '@melvoras/design/tokens';

export type StreakStageKey = 'out' | 'ember' | 'kindling' | 'lit' | 'blazing' | 'roaring' | 'blue';

type StreakStage = {
  key: StreakStageKey;
  /** The first day of the streak that belongs to the stage. */
  from: number;
  name: string;
  /** The flame moves. */
  moving: boolean;
};

const OUT: StreakStage = { key: 'out', from: 0, name: 'Wygaszony', moving: false };

export const STREAK_STAGES: StreakStage[] = [
  OUT,
  { key: 'ember', from: 1, name: 'Żarzy się', moving: false },
  { key: 'kindling', from: 4, name: 'Rozpala się', moving: false },
  { key: 'lit', from: 7, name: 'Rozpalony', moving: false },
  { key: 'blazing', from: 10, name: 'Mocno rozpalony', moving: false },
  { key: 'roaring', from: 50, name: 'Buzuje', moving: true },
  { key: 'blue', from: 100, name: 'Niebieski płomień', moving: true },
];

export const streakStage = (days: number): StreakStage =>
  (Number.isFinite(days) && STREAK_STAGES.findLast((stage) => days >= stage.from)) || OUT;

/** "4-6 dni" */
export function streakStageRange(stage: StreakStage): string {
  const next = STREAK_STAGES[STREAK_STAGES.indexOf(stage) + 1];
  if (!next) return `od ${stage.from} dni`;
  const last = next.from - 1;
  return last === stage.from ? `${last} dni` : `${stage.from}-${last} dni`;
}

/** The colour of the number beside the flame. */
export function streakNumberColor(days: number): string {
  const { key } = streakStage(days);
  if (key === 'out') return color.streak.numberOff;
  return key === 'blue' ? color.streak.numberBlue : color.streak.number;
}
