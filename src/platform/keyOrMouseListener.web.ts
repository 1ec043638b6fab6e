const MOUSE_MOVE_INTERVAL_MS = 500;

/**
 * Calls `listener` when a key is pressed, and at most every 500 ms while the mouse moves. Returns a function that
 * removes the listener.
 */
export function addKeyOrMouseListener(listener: () => void): () => void {
  let lastMouseMoveAt = 0;
  // Touches also cause this event. They are ignored here, because the screens handle taps themselves.
  const handlePointerMove = ({ pointerType, timeStamp }: PointerEvent) => {
    if (pointerType !== 'mouse' || timeStamp < lastMouseMoveAt + MOUSE_MOVE_INTERVAL_MS) return;
    lastMouseMoveAt = timeStamp;
    listener();
  };
  window.addEventListener('keydown', listener);
  window.addEventListener('pointermove', handlePointerMove);
  return () => {
    window.removeEventListener('keydown', listener);
    window.removeEventListener('pointermove', handlePointerMove);
  };
}

/**
 * Calls `listener` when the space bar is pressed while no element has the focus. A focused element, such as a button,
 * handles the key itself. Returns a function that removes the listener.
 */
export function addSpaceBarListener(listener: () => void): () => void {
  const handleKeyDown = ({ key, repeat, target }: KeyboardEvent) => {
    if (key === ' ' && !repeat && target === document.body) listener();
  };
  window.addEventListener('keydown', handleKeyDown);
  return () => window.removeEventListener('keydown', handleKeyDown);
}
