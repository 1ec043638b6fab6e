import { useEffect, useEffectEvent, useRef } from 'react';
import { showError } from '@/platform/toast';
import { ensureNotificationPermission } from './permission';
import { useNotificationPermission } from './useNotificationPermission';
import { useNotificationStore } from './useNotificationStore';

/**
 * Returns a function that turns on the training reminder. If notifications are not allowed yet, the function first asks
 * the user or opens the device settings. The reminder is then turned on as soon as the user has allowed notifications.
 */
export function useEnableTrainingReminder(userId: string | null, onReminderEnabled: () => void) {
  const [permission, refreshPermission] = useNotificationPermission();
  /** Id of the user who has asked for the reminder. Null again once it is known whether notifications are allowed. */
  const requestingUserIdRef = useRef<string | null>(null);

  const enableReminderIfGranted = useEffectEvent(async (granted: boolean) => {
    const requestingUserId = requestingUserIdRef.current;
    requestingUserIdRef.current = null;
    if (!granted || !requestingUserId || requestingUserId !== userId) return;
    const { readTrainingReminder, setTrainingReminder } = useNotificationStore.getState();
    setTrainingReminder(userId, { ...(await readTrainingReminder(userId)), on: true });
    onReminderEnabled();
  });
  useEffect(() => {
    if (permission) enableReminderIfGranted(permission.granted);
  }, [permission]);

  /** Returns true if notifications are allowed. */
  const enableTrainingReminder = async (): Promise<boolean> => {
    if (!userId) return false;
    requestingUserIdRef.current = userId;
    try {
      const isAllowed = await ensureNotificationPermission();
      // If notifications are not allowed, the user might be in the device settings now. `useNotificationPermission`
      // reads the permission again when they return.
      if (isAllowed) await refreshPermission();
      return isAllowed;
    } catch {
      requestingUserIdRef.current = null;
      showError('Nie udało się włączyć przypomnienia. Spróbuj ponownie.');
      return false;
    }
  };

  return { permission, enableTrainingReminder };
}
