import type { NotificationContent, ScheduledNotification } from '@/platform/notificationTypes';

/** A notification that should be scheduled on the device. */
export type DesiredReminder = {
  identifier: string;
  triggerAt: number;
  content: NotificationContent;
};

export type ReminderChanges<Reminder> = { cancel: string[]; schedule: Reminder[] };

/**
 * Compares the scheduled reminders with the desired reminders, and returns which ones to cancel and to schedule. Only
 * looks at scheduled reminders with this `prefix`. A reminder counts as changed if its title, its text or one of the
 * `comparedDataKeys` in its `data` is different.
 */
export function reconcileReminders<Reminder extends DesiredReminder>(
  scheduled: ScheduledNotification[],
  desired: Reminder[],
  prefix: string,
  comparedDataKeys: string[],
): ReminderChanges<Reminder> {
  const isUnchanged = ({ identifier, content }: ScheduledNotification) => {
    const desiredContent = desired.find((reminder) => reminder.identifier === identifier)?.content;
    return (
      desiredContent !== undefined &&
      content.title === desiredContent.title &&
      content.body === desiredContent.body &&
      comparedDataKeys.every((dataKey) => content.data?.[dataKey] === desiredContent.data[dataKey])
    );
  };
  const scheduledWithPrefix = scheduled.filter(({ identifier }) => identifier.startsWith(prefix));
  const unchangedIds = new Set(scheduledWithPrefix.filter(isUnchanged).map(({ identifier }) => identifier));
  return {
    cancel: scheduledWithPrefix
      .map(({ identifier }) => identifier)
      .filter((identifier) => !unchangedIds.has(identifier)),
    schedule: desired.filter(({ identifier }) => !unchangedIds.has(identifier)),
  };
}
