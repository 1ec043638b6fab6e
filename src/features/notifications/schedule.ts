import { cancelNotification, createNotificationChannel, scheduleNotification } from '@/platform/notifications';
import type { NotificationContent } from '@/platform/notificationTypes';
import type { DesiredReminder } from './model/reminder';

const CHANNEL = {
  id: 'reminders',
  name: 'Przypomnienia',
  description: 'Przypomnienia o zaplanowanych treningach i transmisjach na żywo',
};

let channel: Promise<void> | undefined;

/** Nothing is asked or scheduled before: without a channel Android would not even show its question. */
export function channelReady(): Promise<void> {
  channel ??= createNotificationChannel(CHANNEL).catch((error) => {
    console.warn('[notifications] channel setup failed', error);
  });
  return channel;
}

export async function scheduleNotificationAt(identifier: string, at: number, content: NotificationContent) {
  await channelReady();
  await scheduleNotification(identifier, at, content, CHANNEL.id);
}

export const scheduleTrainingNotification = ({ identifier, triggerAt, content }: DesiredReminder) =>
  scheduleNotificationAt(identifier, triggerAt, content);

export { cancelNotification };
