/** Draws nothing until reminders are built. */
export function NotificationRouteHost() {
  return null;
}
