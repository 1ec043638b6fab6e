import { readUserId } from '@/data/account';
import {
  cancelNotification,
  createNotificationChannel,
  dismissNotification,
  getDeliveredNotifications,
  getScheduledNotifications,
  readNotificationPermission,
  scheduleNotification,
} from '@/platform/notifications';
import type { NotificationContent, ScheduledNotification } from '@/platform/notificationTypes';
import type { DesiredReminder, ReminderChanges } from './model/reminder';

const REMINDER_CHANNEL = {
  id: 'reminders',
  name: 'Przypomnienia',
  description: 'Przypomnienia o zaplanowanych treningach i transmisjach na żywo',
};

let channelPromise: Promise<void> | undefined;

/**
 * Creates the notification channel when it is called for the first time. Wait for this before you schedule a reminder
 * or ask for the permission: without a channel, Android does not show the permission dialog.
 */
export function ensureNotificationChannel(): Promise<void> {
  channelPromise ??= createNotificationChannel(REMINDER_CHANNEL).catch((error) => {
    console.warn('[notifications] channel setup failed', error);
  });
  return channelPromise;
}

export async function scheduleNotificationAt(identifier: string, showAt: number, content: NotificationContent) {
  await ensureNotificationChannel();
  await scheduleNotification(identifier, showAt, content, REMINDER_CHANNEL.id);
}

/**
 * Identifiers of the reminders that were scheduled since the app started. Some devices force the app to stop when the
 * user swipes it away. Android then deletes the alarms for the reminders, but still lists the reminders as scheduled.
 * So after each start, the app schedules all reminders again.
 */
const idsScheduledSinceStart = new Set<string>();

/** Schedules the desired reminders of one kind, and cancels all other reminders of that kind. */
export async function applyReminders<Reminder extends DesiredReminder>(
  userId: string,
  getDesiredReminders: () => Reminder[],
  getReminderChanges: (scheduled: ScheduledNotification[], desired: Reminder[]) => ReminderChanges<Reminder>,
): Promise<void> {
  const { granted } = await readNotificationPermission();
  const scheduledReminders = await getScheduledNotifications();
  const desiredReminders = granted ? getDesiredReminders() : [];
  const { cancel, schedule } = getReminderChanges(scheduledReminders, desiredReminders);
  for (const identifier of cancel) await cancelNotification(identifier);
  const remindersToSchedule = desiredReminders.filter(
    (reminder) => schedule.includes(reminder) || !idsScheduledSinceStart.has(reminder.identifier),
  );
  for (const { identifier, triggerAt, content } of remindersToSchedule) {
    if (readUserId() !== userId) return;
    await scheduleNotificationAt(identifier, triggerAt, content);
    idsScheduledSinceStart.add(identifier);
    // If the user has signed out meanwhile, all reminders have been cancelled except this one.
    if (readUserId() !== userId) return cancelNotification(identifier);
  }
}

/** Removes notifications that are visible but out of date, for example because the user has finished the training. */
export async function dismissOutdatedReminders(
  prefix: string,
  isUpToDate: (reminder: ScheduledNotification) => boolean,
) {
  for (const reminder of await getDeliveredNotifications()) {
    if (reminder.identifier.startsWith(prefix) && !isUpToDate(reminder)) await dismissNotification(reminder.identifier);
  }
}
