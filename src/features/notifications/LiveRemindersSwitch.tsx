/** Draws nothing until live reminders are built. */
export function LiveRemindersSwitch(_props: { programId: string; programTitle?: string }) {
  return null;
}
