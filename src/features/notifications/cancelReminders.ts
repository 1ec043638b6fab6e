import { cancelNotification, dismissAllNotifications, getScheduledNotifications } from '@/platform/notifications';
import { challengeReminderPrefix, TRAINING_REMINDER_PREFIX } from './model/identifiers';
import { type LegacyReminderEntry, useNotificationStore } from './useNotificationStore';

/** If a reminder can't be cancelled, signing out or leaving a plan must still work. */
const ignore = () => {};

const getReminderKey = (programId: string, trainingId: string) => `${programId}:${trainingId}`;

/** Cancels reminders that an earlier version of the app has scheduled for single trainings. */
async function cancelLegacyReminders(shouldCancel: (key: string, entry: LegacyReminderEntry) => boolean) {
  const { readReminders, removeReminder } = useNotificationStore.getState();
  for (const [key, entry] of Object.entries(await readReminders())) {
    if (!shouldCancel(key, entry)) continue;
    if (entry.notificationId) await cancelNotification(entry.notificationId).catch(ignore);
    removeReminder(key);
  }
}

async function cancelRemindersByPrefix(prefix: string) {
  for (const { identifier } of await getScheduledNotifications()) {
    if (identifier.startsWith(prefix)) await cancelNotification(identifier).catch(ignore);
  }
}

/** Called after a sign-out. The next user of the device must not see any notification of the previous one. */
export async function cancelAllReminders(): Promise<void> {
  await cancelLegacyReminders(() => true);
  await cancelRemindersByPrefix(challengeReminderPrefix()).catch(ignore);
  await cancelRemindersByPrefix(TRAINING_REMINDER_PREFIX).catch(ignore);
  await dismissAllNotifications().catch(ignore);
}

/**
 * Called after a plan was left or started again. The daily training reminders are updated later, when the plans have
 * been fetched again.
 */
export async function cancelProgramReminders(programId: string): Promise<void> {
  await cancelLegacyReminders((key) => key.startsWith(getReminderKey(programId, '')));
  await cancelRemindersByPrefix(challengeReminderPrefix(programId)).catch(ignore);
}

export const cancelTrainingReminder = (programId: string, trainingId: string): Promise<void> =>
  cancelLegacyReminders((key) => key === getReminderKey(programId, trainingId));

/** Returns when an old reminder is due, or NaN if its date is invalid. */
function getDueTime({ date = '', time = '' }: LegacyReminderEntry): number {
  // JavaScript reads a date without a time as UTC. Here it means a day in the time zone of the device.
  const dueDate = new Date(date.includes('T') ? date : `${date}T00:00`);
  const [hours = Number.NaN, minutes = Number.NaN] = time.split(':').map(Number);
  return Number.isFinite(hours + minutes) ? dueDate.setHours(hours, minutes, 0, 0) : dueDate.getTime();
}

export async function cleanupPastReminders(): Promise<void> {
  const { readReminders, removeReminder } = useNotificationStore.getState();
  for (const [key, { date }] of Object.entries(await readReminders())) if (!date) removeReminder(key);
  await cancelLegacyReminders((_key, entry) => getDueTime(entry) < Date.now());
}
