import { openNotificationSettings } from '@/platform/links';
import { askNotificationPermission, readNotificationPermission } from '@/platform/notifications';
import { showError } from '@/platform/toast';
import { ensureNotificationChannel } from './applyReminders';
import { syncChallengeReminders } from './challengeReminderSync';
import { syncTrainingReminders } from './trainingReminderSync';

/** Asks the user to allow notifications, unless they are already allowed. Returns true if they are allowed. */
export async function requestNotificationPermissions(): Promise<boolean> {
  if ((await readNotificationPermission()).granted) return true;
  await ensureNotificationChannel();
  if ((await askNotificationPermission()).granted) {
    syncTrainingReminders();
    syncChallengeReminders();
    return true;
  }
  showError('Aby otrzymywać przypomnienia, włącz powiadomienia w ustawieniach telefonu.');
  return false;
}

/**
 * Like `requestNotificationPermissions`, but opens the settings of the device if the app can't ask again. The result is
 * then false. The caller has to read the permission again when the user returns to the app.
 */
export async function ensureNotificationPermission(): Promise<boolean> {
  const { granted, canAskAgain } = await readNotificationPermission();
  if (granted) return true;
  if (canAskAgain) return requestNotificationPermissions();
  await openNotificationSettings();
  return false;
}
