/** Does nothing until live reminders are built. */
export function useChallengeReminders() {}
