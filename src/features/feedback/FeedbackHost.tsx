/** Draws nothing until the feedback button is built. */
export function FeedbackHost() {
  return null;
}
