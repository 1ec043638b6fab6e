/** Draws nothing until awards are built. */
export function AwardHost() {
  return null;
}
