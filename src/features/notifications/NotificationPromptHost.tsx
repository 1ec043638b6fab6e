/** Draws nothing until the permission prompt is built. */
export function NotificationPromptHost() {
  return null;
}
