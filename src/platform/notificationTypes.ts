/** If `canAskAgain` is false, the user can only allow notifications in the device settings. */
export type NotificationPermission = { granted: boolean; canAskAgain: boolean };

export type NotificationContent = { title: string; body: string; data: Record<string, string> };

/** A notification that is scheduled or has already been shown, as the operating system returns it. */
export type ScheduledNotification = {
  identifier: string;
  content: { title: string | null; body: string | null; data?: Record<string, unknown> | null };
};

/** A tap on a notification. The system can report the same tap more than once, always with the same `key`. */
export type NotificationTap = { key: string; data: Record<string, unknown> | null | undefined };

export type NotificationChannel = { id: string; name: string; description: string };
