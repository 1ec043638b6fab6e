/** Draws nothing until live reminders are built. */
export function ChallengeReminderDevTools(_props: { trainingId: string; title: string; startsAt: string }) {
  return null;
}
