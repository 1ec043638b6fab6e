import { pauseTouches } from './pressing';

/** Keeps the second of two quick taps from what the first one has brought under her finger. */
export const ignoreSecondTap = (): void => pauseTouches(300);
