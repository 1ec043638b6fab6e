import { onDeviceChange } from '@melvoras/design/kit/device/settings';
import { SHOW_DEV_TOOLS } from './build';
import type {
  NotificationChannel,
  NotificationContent,
  NotificationPermission,
  NotificationTap,
  ScheduledNotification,
} from './notificationTypes';

// A page cannot remind of anything once it is closed. It keeps the list that a phone would keep, and shows nothing:
// enough for the makers, who try everything in the browser.

export const canRemind: boolean = SHOW_DEV_TOOLS;

type Kept = ScheduledNotification & { at: number };

const LIST = 'scheduled-notifications';
const ANSWER = 'notification-permission';
const DAY = 24 * 60 * 60_000;

function readList(): Kept[] {
  try {
    return JSON.parse(localStorage.getItem(LIST) ?? '[]');
  } catch {
    return [];
  }
}

const writeList = (list: Kept[]) => localStorage.setItem(LIST, JSON.stringify(list));

export async function readNotificationPermission(): Promise<NotificationPermission> {
  const setting = globalThis.device?.notifications;
  if (setting === 'blocked') return { granted: false, canAskAgain: false };
  return { granted: setting === 'granted' || localStorage.getItem(ANSWER) === 'granted', canAskAgain: true };
}

export async function askNotificationPermission(): Promise<NotificationPermission> {
  const setting = globalThis.device?.notifications;
  if (setting !== 'blocked' && setting !== 'refuse') localStorage.setItem(ANSWER, 'granted');
  return readNotificationPermission();
}

export async function createNotificationChannel(_channel: NotificationChannel): Promise<void> {}

export async function scheduleNotification(
  identifier: string,
  at: number,
  content: NotificationContent,
  _channelId: string,
): Promise<void> {
  // What was delivered stays a while: it can still be tapped.
  const others = readList().filter((one) => one.identifier !== identifier && one.at > Date.now() - DAY);
  writeList([...others, { identifier, at, content }]);
}

export const scheduledNotifications = async (): Promise<ScheduledNotification[]> =>
  readList().filter(({ at }) => at > Date.now());

export const cancelNotification = async (identifier: string): Promise<void> =>
  writeList(readList().filter((one) => one.identifier !== identifier));

/** Without the one that she has tapped: a phone takes it away. */
export const deliveredNotifications = async (): Promise<ScheduledNotification[]> =>
  readList().filter(({ at, identifier }) => at <= Date.now() && identifier !== globalThis.device?.tapped);

export const clearDelivered = async (identifier: string): Promise<void> =>
  writeList(readList().filter((one) => one.identifier !== identifier || one.at > Date.now()));

export const clearAllDelivered = async (): Promise<void> => writeList(readList().filter(({ at }) => at > Date.now()));

/** Tests say which one is tapped. */
export function onNotificationTap(listener: (tap: NotificationTap) => void): () => void {
  const tell = () => {
    const tapped = readList().find(({ identifier }) => identifier === globalThis.device?.tapped);
    if (tapped) listener({ key: `${tapped.identifier}@${tapped.at}`, data: tapped.content.data });
  };
  tell();
  return onDeviceChange(tell);
}

export async function forgetLastTap(): Promise<void> {
  if (globalThis.device) globalThis.device.tapped = undefined;
}
