import type { NotificationContent, ScheduledNotification } from '@/platform/notificationTypes';

/** A notification that the phone should have scheduled. */
export type DesiredReminder = {
  identifier: string;
  triggerAt: number;
  content: NotificationContent;
};

export type ReminderChanges<Reminder> = { cancel: string[]; schedule: Reminder[] };

/**
 * What has to change among the scheduled reminders of one family. `moment` names the field of their data
 * that says when they are due: the phone does not give the time itself back.
 */
export function reconcileReminders<Reminder extends DesiredReminder>(
  scheduled: ScheduledNotification[],
  desired: Reminder[],
  prefix: string,
  moment: string,
): ReminderChanges<Reminder> {
  const isKept = ({ identifier, content }: ScheduledNotification) => {
    const wanted = desired.find((reminder) => reminder.identifier === identifier)?.content;
    return (
      wanted !== undefined &&
      content.title === wanted.title &&
      content.body === wanted.body &&
      content.data?.trainingId === wanted.data.trainingId &&
      content.data?.[moment] === wanted.data[moment]
    );
  };
  const family = scheduled.filter(({ identifier }) => identifier.startsWith(prefix));
  const kept = new Set(family.filter(isKept).map(({ identifier }) => identifier));
  return {
    cancel: family.map(({ identifier }) => identifier).filter((identifier) => !kept.has(identifier)),
    schedule: desired.filter(({ identifier }) => !kept.has(identifier)),
  };
}
