export function PlaybackScreen() {
  return null;
}
