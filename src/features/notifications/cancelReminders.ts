import { cancelNotification, dismissAllNotifications, getScheduledNotifications } from '@/platform/notifications';
import { challengeReminderPrefix, TRAINING_REMINDER_PREFIX } from './model/identifiers';
import { type LegacyReminderEntry, useNotificationStore } from './useNotificationStore';

/** Signing out and leaving a plan must work even if a reminder can't be cancelled. */
const ignoreError = () => {};

const getReminderKey = (programId: string, trainingId: string) => `${programId}:${trainingId}`;

/** Earlier versions of the app scheduled a separate reminder for each training. This cancels such reminders. */
async function cancelLegacyReminders(shouldCancel: (key: string, entry: LegacyReminderEntry) => boolean) {
  const { readReminders, removeReminder } = useNotificationStore.getState();
  for (const [key, entry] of Object.entries(await readReminders())) {
    if (!shouldCancel(key, entry)) continue;
    if (entry.notificationId) await cancelNotification(entry.notificationId).catch(ignoreError);
    removeReminder(key);
  }
}

async function cancelRemindersByPrefix(prefix: string) {
  for (const { identifier } of await getScheduledNotifications()) {
    if (identifier.startsWith(prefix)) await cancelNotification(identifier).catch(ignoreError);
  }
}

/** Called after the user has signed out. The next user of the device must not see their notifications. */
export async function cancelAllReminders(): Promise<void> {
  await cancelLegacyReminders(() => true);
  await cancelRemindersByPrefix(challengeReminderPrefix()).catch(ignoreError);
  await cancelRemindersByPrefix(TRAINING_REMINDER_PREFIX).catch(ignoreError);
  await dismissAllNotifications().catch(ignoreError);
}

/**
 * Called after the user has left or restarted a plan. The daily training reminders are updated later, when the plans
 * have been fetched again.
 */
export async function cancelProgramReminders(programId: string): Promise<void> {
  await cancelLegacyReminders((key) => key.startsWith(getReminderKey(programId, '')));
  await cancelRemindersByPrefix(challengeReminderPrefix(programId)).catch(ignoreError);
}

export const cancelTrainingReminder = (programId: string, trainingId: string): Promise<void> =>
  cancelLegacyReminders((key) => key === getReminderKey(programId, trainingId));

/** Returns the time of an old reminder in milliseconds since 1970, or NaN if its date is invalid. */
function getLegacyReminderTime({ date = '', time = '' }: LegacyReminderEntry): number {
  // The date is a day in the time zone of the device. Without a time, JavaScript would parse it as a day in UTC.
  const dueDate = new Date(date.includes('T') ? date : `${date}T00:00`);
  const [hours = Number.NaN, minutes = Number.NaN] = time.split(':').map(Number);
  return Number.isFinite(hours + minutes) ? dueDate.setHours(hours, minutes, 0, 0) : dueDate.getTime();
}

export async function cleanupPastReminders(): Promise<void> {
  const { readReminders, removeReminder } = useNotificationStore.getState();
  for (const [key, { date }] of Object.entries(await readReminders())) if (!date) removeReminder(key);
  await cancelLegacyReminders((_key, entry) => getLegacyReminderTime(entry) < Date.now());
}
