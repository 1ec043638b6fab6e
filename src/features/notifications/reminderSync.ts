/** Keeps scheduled reminders in step with the plans; does nothing until reminders are built. */
export function startTrainingReminderSync(): void {}

export async function cleanupPastReminders(): Promise<void> {}
