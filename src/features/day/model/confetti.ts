import { color } from '@melvoras/design/tokens';

export type Piece = {
  /** Where it starts, as a share of the screen's width. */
  x: number;
  /** How far it swings to the sides; a negative one swings to the left first. */
  drift: number;
  /** Degrees over the whole fall. */
  spin: number;
  /** Milliseconds, as is `duration`. */
  delay: number;
  duration: number;
  width: number;
  height: number;
  tint: string;
};

const COUNT = 16;
const TINTS = [color.accent, color.action.bg, color.text.ink, color.surface.page, color.success.fg];

/** Looks like chance and is the same each time; `seed` picks the number, from 0 to 1. */
const random = (index: number, seed: number) => ((Math.sin((index + 1) * seed) + 1) / 2) % 1;

export const CONFETTI: readonly Piece[] = Array.from({ length: COUNT }, (_, index) => {
  const square = index % 3 === 0;
  return {
    x: (index + 0.5) / COUNT + (random(index, 12.9) - 0.5) * 0.06,
    drift: (random(index, 78.2) - 0.5) * 80,
    spin: 360 + Math.round(random(index, 4.1) * 360),
    delay: Math.round(random(index, 93.9) * 700),
    duration: 2600 + Math.round(random(index, 55.3) * 1200),
    width: square ? 10 : 7,
    height: square ? 10 : 14,
    tint: TINTS[index % TINTS.length] as string,
  };
});
