import { expect, it } from 'vitest';
import { FLAME_LOOKS, FLAME_MOTION } from './flame';
import { STREAK_STAGES, streakStage, streakStageRange } from './streakStage';

it.each([
  ['out', [0, -3, Number.NaN, Infinity]],
  ['ember', [1, 3, 3.9]],
  ['kindling', [4, 6]],
  ['lit', [7, 9]],
  ['blazing', [10, 49]],
  ['roaring', [50, 99]],
  ['blue', [100, 5000]],
])('returns the stage "%s" for streaks of %j days', (expectedStageKey, days) => {
  expect(days.map((day) => streakStage(day).key)).toEqual(days.map(() => expectedStageKey));
});

it('formats the number of days of each stage', () => {
  expect(STREAK_STAGES.map(streakStageRange)).toEqual([
    '0 dni',
    '1-3 dni',
    '4-6 dni',
    '7-9 dni',
    '10-49 dni',
    '50-99 dni',
    'od 100 dni',
  ]);
});

it('ends each movement of the flame with its first frame', () => {
  for (const flameMotion of Object.values(FLAME_MOTION)) {
    expect({ ...flameMotion.frames.at(-1), at: 0 }).toEqual(flameMotion.frames[0]);
  }
  expect(FLAME_LOOKS.roaring).toBe(FLAME_LOOKS.blazing);
});
