/** Draws nothing until live challenges are built. */
export function ChallengeHost() {
  return null;
}
