import type { NotificationContent, ScheduledNotification } from '@/platform/notificationTypes';

/** A notification that the phone should have scheduled. */
export type DesiredReminder = {
  identifier: string;
  triggerAt: number;
  content: NotificationContent;
};

export type ReminderChanges<Reminder> = { cancel: string[]; schedule: Reminder[] };

/** Belongs to the data of each reminder: the phone does not give its time back otherwise. */
export const momentOf = (triggerAt: number) => ({ at: new Date(triggerAt).toISOString() });

/** What has to change among the scheduled reminders of one family. */
export function reconcileReminders<Reminder extends DesiredReminder>(
  scheduled: ScheduledNotification[],
  desired: Reminder[],
  prefix: string,
): ReminderChanges<Reminder> {
  const isKept = ({ identifier, content }: ScheduledNotification) => {
    const wanted = desired.find((reminder) => reminder.identifier === identifier)?.content;
    return (
      wanted !== undefined &&
      content.title === wanted.title &&
      content.body === wanted.body &&
      content.data?.trainingId === wanted.data.trainingId &&
      content.data?.at === wanted.data.at
    );
  };
  const family = scheduled.filter(({ identifier }) => identifier.startsWith(prefix));
  const kept = new Set(family.filter(isKept).map(({ identifier }) => identifier));
  return {
    cancel: family.map(({ identifier }) => identifier).filter((identifier) => !kept.has(identifier)),
    schedule: desired.filter(({ identifier }) => !kept.has(identifier)),
  };
}
