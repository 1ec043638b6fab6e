/** The sheet that is open on top of the player. `stop` asks the user how to end the training. */
export type PlayerOverlay = 'none' | 'stop' | 'parts' | 'settings';

/** Opens a sheet. Nothing changes if another sheet is already open. */
export const openPlayerOverlay = (currentOverlay: PlayerOverlay, requestedOverlay: PlayerOverlay): PlayerOverlay =>
  currentOverlay === 'none' ? requestedOverlay : currentOverlay;

/** Closes a sheet. Nothing changes if another sheet is open by now, for example because `onDismiss` was called late. */
export const closePlayerOverlay = (
  currentOverlay: PlayerOverlay,
  overlayToClose: PlayerOverlay = currentOverlay,
): PlayerOverlay => (overlayToClose === currentOverlay ? 'none' : currentOverlay);
