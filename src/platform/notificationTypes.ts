/** What she allows, and whether the phone would still ask her. */
export type NotificationPermission = { granted: boolean; canAskAgain: boolean };

export type NotificationContent = { title: string; body: string; data: Record<string, string> };

/** As the phone gives it back, also once it was delivered. */
export type ScheduledNotification = {
  identifier: string;
  content: { title: string | null; body: string | null; data?: Record<string, unknown> | null };
};

/** One tap on one delivered notification, however often the phone tells of it. */
export type NotificationTap = { key: string; data: Record<string, unknown> | null | undefined };

export type NotificationChannel = { id: string; name: string; description: string };
