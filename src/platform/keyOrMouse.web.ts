const PAUSE_MS = 500;

/** Hears every key, whatever has the focus, and now and then that the mouse moves. */
export function onKeyOrMouse(listener: () => void): () => void {
  let movedAt = 0;
  // A finger moves, too, and its tap has a meaning of its own.
  const onMove = ({ pointerType, timeStamp }: PointerEvent) => {
    if (pointerType !== 'mouse' || timeStamp < movedAt + PAUSE_MS) return;
    movedAt = timeStamp;
    listener();
  };
  window.addEventListener('keydown', listener);
  window.addEventListener('pointermove', onMove);
  return () => {
    window.removeEventListener('keydown', listener);
    window.removeEventListener('pointermove', onMove);
  };
}

/** Hears the space bar where it presses nothing else: no control has the focus. */
export function onSpaceBar(listener: () => void): () => void {
  const onKey = ({ key, repeat, target }: KeyboardEvent) => {
    if (key === ' ' && !repeat && target === document.body) listener();
  };
  window.addEventListener('keydown', onKey);
  return () => window.removeEventListener('keydown', onKey);
}
