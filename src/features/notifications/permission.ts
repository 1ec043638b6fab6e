import { openNotificationSettings } from '@/platform/links';
import { askNotificationPermission, readNotificationPermission } from '@/platform/notifications';
import { showError } from '@/platform/toast';
import { syncChallengeReminders } from './challengeReminderSync';
import { syncTrainingReminders } from './reminderSync';
import { channelReady } from './schedule';

/** Asks her unless she has allowed notifications already. */
export async function requestNotificationPermissions(): Promise<boolean> {
  if ((await readNotificationPermission()).granted) return true;
  await channelReady();
  if ((await askNotificationPermission()).granted) {
    syncTrainingReminders();
    syncChallengeReminders();
    return true;
  }
  showError('Aby otrzymywać przypomnienia, włącz powiadomienia w ustawieniach telefonu.');
  return false;
}

/**
 * Whether notifications are allowed. Where the phone asks no more, its settings open and the answer is no:
 * read the permission again when she comes back.
 */
export async function ensureNotificationPermission(): Promise<boolean> {
  const { granted, canAskAgain } = await readNotificationPermission();
  if (granted) return true;
  if (canAskAgain) return requestNotificationPermissions();
  await openNotificationSettings();
  return false;
}
