export type PlayerOverlay = 'none' | 'stop' | 'parts' | 'settings';

/** One sheet never replaces another. */
export const openPlayerOverlay = (current: PlayerOverlay, wanted: PlayerOverlay): PlayerOverlay =>
  current === 'none' ? wanted : current;

/** A late answer of one sheet never closes another. */
export const closePlayerOverlay = (current: PlayerOverlay, which: PlayerOverlay = current): PlayerOverlay =>
  which === current ? 'none' : current;
