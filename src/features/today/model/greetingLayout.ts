import { space, type } from '@melvoras/design/tokens';

export const AVATAR = 48;
/** The streak and the way to the progress screen, side by side. */
const SIDE_BUTTONS = 110;
const MAX_SCALE = 1.5;
/** A letter's share of the font size, and how far the greeting may shrink. */
const LETTER = 0.6;
const SHRINK = 0.8;

type Input = {
  greeting: string;
  fontScale: number;
  windowWidth: number;
  /** The buttons stand at the right. */
  side: boolean;
};

/** A long first name moves to a row of its own before it would break inside the word. */
export function greetingLayout({ greeting, fontScale, windowWidth, side }: Input): 'inline' | 'stacked' {
  const letter = LETTER * type.title1.fontSize * Math.min(fontScale, MAX_SCALE) * SHRINK;
  const beside = side ? 2 * space.sm + SIDE_BUTTONS : space.sm;
  const room = windowWidth - 2 * space.gutter - AVATAR - beside;
  const longestWord = Math.max(...greeting.split(/\s+/).map((word) => word.length));
  const fits = longestWord * letter <= room && greeting.length * letter <= room * 1.8;
  return fits ? 'inline' : 'stacked';
}
