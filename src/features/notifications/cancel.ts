import { cancelNotification, clearAllDelivered, scheduledNotifications } from '@/platform/notifications';
import { challengeReminderPrefix, TRAINING_REMINDER_PREFIX } from './model/identifiers';
import { type LegacyReminderEntry, useNotificationStore } from './useNotificationStore';

/** What cannot be cancelled must not hold up a sign-out or the end of a plan. */
const ignore = () => {};

const getReminderKey = (programId: string, trainingId: string) => `${programId}:${trainingId}`;

/** The reminders of single trainings, from earlier versions. */
async function cancelLegacy(isMeant: (key: string, entry: LegacyReminderEntry) => boolean) {
  const { readReminders, removeReminder } = useNotificationStore.getState();
  for (const [key, entry] of Object.entries(await readReminders())) {
    if (!isMeant(key, entry)) continue;
    if (entry.notificationId) await cancelNotification(entry.notificationId).catch(ignore);
    removeReminder(key);
  }
}

async function cancelFamily(prefix: string) {
  for (const { identifier } of await scheduledNotifications()) {
    if (identifier.startsWith(prefix)) await cancelNotification(identifier).catch(ignore);
  }
}

/** After a sign-out: the next to use this phone gets nothing of hers, not even what lies unread. */
export async function cancelAllReminders(): Promise<void> {
  await cancelLegacy(() => true);
  await cancelFamily(challengeReminderPrefix()).catch(ignore);
  await cancelFamily(TRAINING_REMINDER_PREFIX).catch(ignore);
  await clearAllDelivered().catch(ignore);
}

/** After a plan was left or started over. Its training reminders follow when the plans are read again. */
export async function cancelProgramReminders(programId: string): Promise<void> {
  await cancelLegacy((key) => key.startsWith(getReminderKey(programId, '')));
  await cancelFamily(challengeReminderPrefix(programId)).catch(ignore);
}

export const cancelTrainingReminder = (programId: string, trainingId: string): Promise<void> =>
  cancelLegacy((key) => key === getReminderKey(programId, trainingId));

/** The moment of an old reminder; NaN when its date cannot be read. */
function dueAt({ date = '', time = '' }: LegacyReminderEntry): number {
  // Without an hour it means her own day, not the one in Greenwich.
  const due = new Date(date.includes('T') ? date : `${date}T00:00`);
  const [hours = Number.NaN, minutes = Number.NaN] = time.split(':').map(Number);
  return Number.isFinite(hours + minutes) ? due.setHours(hours, minutes, 0, 0) : due.getTime();
}

export async function cleanupPastReminders(): Promise<void> {
  const { readReminders, removeReminder } = useNotificationStore.getState();
  for (const [key, { date }] of Object.entries(await readReminders())) if (!date) removeReminder(key);
  await cancelLegacy((_key, entry) => dueAt(entry) < Date.now());
}
