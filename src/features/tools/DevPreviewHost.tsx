/** Draws nothing until the testers' preview is built. */
export function DevPreviewHost() {
  return null;
}
