import { useEffect, useEffectEvent, useRef } from 'react';
import { showError } from '@/platform/toast';
import { ensureNotificationPermission } from './permission';
import { useNotificationPermission } from './useNotificationPermission';
import { useNotificationStore } from './useNotificationStore';

/**
 * `switchOn` switches the training reminder on. If notifications are not allowed yet, it asks the user first, or opens
 * the settings of the device. The reminder is then switched on when the user has allowed notifications.
 */
export function useSwitchReminderOn(userId: string | null, onSwitched: () => void) {
  const [permission, readPermission] = useNotificationPermission();
  /** Id of the user who wants the reminder, until it is known whether notifications are allowed. */
  const requestedBy = useRef<string | null>(null);

  const switchOnIfGranted = useEffectEvent(async (granted: boolean) => {
    const requestingUserId = requestedBy.current;
    requestedBy.current = null;
    if (!granted || !requestingUserId || requestingUserId !== userId) return;
    const { readTrainingReminder, setTrainingReminder } = useNotificationStore.getState();
    setTrainingReminder(userId, { ...(await readTrainingReminder(userId)), on: true });
    onSwitched();
  });
  useEffect(() => {
    if (permission) switchOnIfGranted(permission.granted);
  }, [permission]);

  /** Returns true if notifications are allowed. */
  const switchOn = async (): Promise<boolean> => {
    if (!userId) return false;
    requestedBy.current = userId;
    try {
      const isAllowed = await ensureNotificationPermission();
      // If notifications are not allowed, the user may be in the settings now. The permission is read when they return.
      if (isAllowed) await readPermission();
      return isAllowed;
    } catch {
      requestedBy.current = null;
      showError('Nie udało się włączyć przypomnienia. Spróbuj ponownie.');
      return false;
    }
  };

  return { permission, switchOn };
}
