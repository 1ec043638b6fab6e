/** Hears every key, whatever has the focus. */
export function onKeyPress(listener: () => void): () => void {
  window.addEventListener('keydown', listener);
  return () => window.removeEventListener('keydown', listener);
}
