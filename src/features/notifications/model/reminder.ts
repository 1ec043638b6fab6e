import type { NotificationContent, ScheduledNotification } from '@/platform/notificationTypes';

/** A notification that should be scheduled on the device. */
export type DesiredReminder = {
  identifier: string;
  triggerAt: number;
  content: NotificationContent;
};

export type ReminderChanges<Reminder> = { cancel: string[]; schedule: Reminder[] };

/**
 * Compares the scheduled reminders with the desired ones, and returns what has to change. Only reminders with this
 * `prefix` are compared. `comparedDataKeys` are the keys of `data` whose values must be equal.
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
      comparedDataKeys.every((key) => content.data?.[key] === desiredContent.data[key])
    );
  };
  const scheduledOfKind = scheduled.filter(({ identifier }) => identifier.startsWith(prefix));
  const unchangedIds = new Set(scheduledOfKind.filter(isUnchanged).map(({ identifier }) => identifier));
  return {
    cancel: scheduledOfKind.map(({ identifier }) => identifier).filter((identifier) => !unchangedIds.has(identifier)),
    schedule: desired.filter(({ identifier }) => !unchangedIds.has(identifier)),
  };
}
