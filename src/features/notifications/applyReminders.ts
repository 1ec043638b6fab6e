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

const CHANNEL = {
  id: 'reminders',
  name: 'Przypomnienia',
  description: 'Przypomnienia o zaplanowanych treningach i transmisjach na żywo',
};

let channel: Promise<void> | undefined;

/**
 * Creates the notification channel, if necessary. The app must wait for this before it asks for the permission or
 * schedules a reminder. Without a channel, Android does not even ask the user.
 */
export function ensureNotificationChannel(): Promise<void> {
  channel ??= createNotificationChannel(CHANNEL).catch((error) => {
    console.warn('[notifications] channel setup failed', error);
  });
  return channel;
}

export async function scheduleNotificationAt(identifier: string, at: number, content: NotificationContent) {
  await ensureNotificationChannel();
  await scheduleNotification(identifier, at, content, CHANNEL.id);
}

/**
 * Identifiers of the reminders that were scheduled since the app started. Some devices force the app to stop when the
 * user swipes it away. Android then deletes the alarms of the reminders, but still lists the reminders as scheduled. So
 * each reminder is scheduled again after a start.
 */
const scheduledSinceStart = new Set<string>();

/** Cancels and schedules reminders of one kind, so that the device has exactly those that the user should get. */
export async function applyReminders<Reminder extends DesiredReminder>(
  userId: string,
  desired: () => Reminder[],
  reconcile: (scheduled: ScheduledNotification[], desired: Reminder[]) => ReminderChanges<Reminder>,
): Promise<void> {
  const { granted } = await readNotificationPermission();
  const scheduled = await getScheduledNotifications();
  const desiredReminders = granted ? desired() : [];
  const { cancel, schedule } = reconcile(scheduled, desiredReminders);
  for (const identifier of cancel) await cancelNotification(identifier);
  const remindersToSchedule = desiredReminders.filter(
    (reminder) => schedule.includes(reminder) || !scheduledSinceStart.has(reminder.identifier),
  );
  for (const { identifier, triggerAt, content } of remindersToSchedule) {
    if (readUserId() !== userId) return;
    await scheduleNotificationAt(identifier, triggerAt, content);
    scheduledSinceStart.add(identifier);
    // The user has signed out meanwhile. That has cancelled all reminders except this one.
    if (readUserId() !== userId) return cancelNotification(identifier);
  }
}

/** Removes shown notifications that are out of date, for example because the user has finished the training. */
export async function dismissOutdatedReminders(
  prefix: string,
  isUpToDate: (reminder: ScheduledNotification) => boolean,
) {
  for (const reminder of await getDeliveredNotifications()) {
    if (reminder.identifier.startsWith(prefix) && !isUpToDate(reminder)) await dismissNotification(reminder.identifier);
  }
}
