import { subscribeToDeviceChanges } from '@melvoras/design/kit/device/simulatedDevice';
import { SHOW_DEV_TOOLS } from './build';
import type {
  NotificationChannel,
  NotificationContent,
  NotificationPermission,
  NotificationTap,
  ScheduledNotification,
} from './notificationTypes';

// A closed web page can't show reminders, so the browser version offers none to users. In builds with tester tools,
// this module simulates the notifications of a device: it stores them, but never shows them.

export const canScheduleReminders: boolean = SHOW_DEV_TOOLS;

type StoredNotification = ScheduledNotification & { at: number };

const NOTIFICATIONS_STORAGE_KEY = 'scheduled-notifications';
const PERMISSION_STORAGE_KEY = 'notification-permission';
const MS_PER_DAY = 24 * 60 * 60_000;

function readStoredNotifications(): StoredNotification[] {
  try {
    return JSON.parse(localStorage.getItem(NOTIFICATIONS_STORAGE_KEY) ?? '[]');
  } catch {
    return [];
  }
}

const writeStoredNotifications = (notifications: StoredNotification[]) =>
  localStorage.setItem(NOTIFICATIONS_STORAGE_KEY, JSON.stringify(notifications));

export async function readNotificationPermission(): Promise<NotificationPermission> {
  const simulatedPermission = globalThis.device?.notifications;
  if (simulatedPermission === 'blocked') return { granted: false, canAskAgain: false };
  return {
    granted: simulatedPermission === 'granted' || localStorage.getItem(PERMISSION_STORAGE_KEY) === 'granted',
    canAskAgain: true,
  };
}

export async function showNotificationPermissionDialog(): Promise<NotificationPermission> {
  const simulatedPermission = globalThis.device?.notifications;
  if (simulatedPermission !== 'blocked' && simulatedPermission !== 'refuse')
    localStorage.setItem(PERMISSION_STORAGE_KEY, 'granted');
  return readNotificationPermission();
}

export async function createNotificationChannel(_channel: NotificationChannel): Promise<void> {}

export async function scheduleNotification(
  identifier: string,
  at: number,
  content: NotificationContent,
  _channelId: string,
): Promise<void> {
  // Delivered notifications are kept for a day, because the user can still tap them.
  const otherNotifications = readStoredNotifications().filter(
    (notification) => notification.identifier !== identifier && notification.at > Date.now() - MS_PER_DAY,
  );
  writeStoredNotifications([...otherNotifications, { identifier, at, content }]);
}

export const getScheduledNotifications = async (): Promise<ScheduledNotification[]> =>
  readStoredNotifications().filter(({ at }) => at > Date.now());

export const cancelNotification = async (identifier: string): Promise<void> =>
  writeStoredNotifications(readStoredNotifications().filter((notification) => notification.identifier !== identifier));

/** Leaves out the notification that was tapped, because a device removes it after the tap. */
export const getDeliveredNotifications = async (): Promise<ScheduledNotification[]> =>
  readStoredNotifications().filter(
    ({ at, identifier }) => at <= Date.now() && identifier !== globalThis.device?.tapped,
  );

export const dismissNotification = async (identifier: string): Promise<void> =>
  writeStoredNotifications(
    readStoredNotifications().filter(
      (notification) => notification.identifier !== identifier || notification.at > Date.now(),
    ),
  );

export const dismissAllNotifications = async (): Promise<void> =>
  writeStoredNotifications(readStoredNotifications().filter(({ at }) => at > Date.now()));

/** Tests simulate a tap by setting `globalThis.device.tapped`. */
export function addNotificationTapListener(listener: (tap: NotificationTap) => void): () => void {
  const reportTap = () => {
    const tappedNotification = readStoredNotifications().find(
      ({ identifier }) => identifier === globalThis.device?.tapped,
    );
    if (tappedNotification)
      listener({
        key: `${tappedNotification.identifier}@${tappedNotification.at}`,
        data: tappedNotification.content.data,
      });
  };
  reportTap();
  return subscribeToDeviceChanges(reportTap);
}

export async function clearLastNotificationTap(): Promise<void> {
  if (globalThis.device) globalThis.device.tapped = undefined;
}
