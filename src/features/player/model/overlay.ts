/** The sheet that is open above the player. */
export type PlayerOverlay = 'none' | 'stop' | 'parts' | 'settings';

/** Opens a sheet. Nothing changes if another sheet is already open. */
export const openPlayerOverlay = (current: PlayerOverlay, requested: PlayerOverlay): PlayerOverlay =>
  current === 'none' ? requested : current;

/** Closes a sheet. Nothing changes if another sheet has opened since then, for example after a late `onDismiss`. */
export const closePlayerOverlay = (current: PlayerOverlay, closing: PlayerOverlay = current): PlayerOverlay =>
  closing === current ? 'none' : current;
