import { openNotificationSettings } from '@/platform/links';
import { readNotificationPermission, showNotificationPermissionDialog } from '@/platform/notifications';
import { showError } from '@/platform/toast';
import { ensureNotificationChannel } from './applyReminders';
import { syncChallengeReminders } from './challengeReminderSync';
import { syncTrainingReminders } from './trainingReminderSync';

/** Asks the user to allow notifications, unless they already have. Returns true if notifications are allowed. */
export async function requestNotificationPermissions(): Promise<boolean> {
  if ((await readNotificationPermission()).granted) return true;
  await ensureNotificationChannel();
  if ((await showNotificationPermissionDialog()).granted) {
    syncTrainingReminders();
    syncChallengeReminders();
    return true;
  }
  showError('Aby otrzymywać przypomnienia, włącz powiadomienia w ustawieniach telefonu.');
  return false;
}

/**
 * Like `requestNotificationPermissions`, but if the app can't ask again, opens the device settings and returns false.
 * The caller has to read the permission again when the user returns to the app.
 */
export async function ensureNotificationPermission(): Promise<boolean> {
  const { granted, canAskAgain } = await readNotificationPermission();
  if (granted) return true;
  if (canAskAgain) return requestNotificationPermissions();
  await openNotificationSettings();
  return false;
}
