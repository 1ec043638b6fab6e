import { useEffect, useEffectEvent, useRef } from 'react';
import { showError } from '@/platform/toast';
import { ensureNotificationPermission } from './permission';
import { useNotificationPermission } from './useNotificationPermission';
import { useNotificationStore } from './useNotificationStore';

/** Switches her training reminder on as soon as notifications are allowed, which may lead her through the phone's settings. */
export function useSwitchReminderOn(userId: string | null, onSwitched: () => void) {
  const [permission, readPermission] = useNotificationPermission();
  /** Who has asked for it. */
  const wantedBy = useRef<string | null>(null);

  const finish = useEffectEvent(async (granted: boolean) => {
    const wanted = wantedBy.current;
    wantedBy.current = null;
    if (!granted || !wanted || wanted !== userId) return;
    const { readTrainingReminder, setTrainingReminder } = useNotificationStore.getState();
    setTrainingReminder(userId, { ...(await readTrainingReminder(userId)), on: true });
    onSwitched();
  });
  useEffect(() => {
    if (permission) finish(permission.granted);
  }, [permission]);

  /** Answers whether notifications are allowed. */
  const switchOn = async (): Promise<boolean> => {
    if (!userId) return false;
    wantedBy.current = userId;
    try {
      const allowed = await ensureNotificationPermission();
      // Else she may be in the phone's settings now, and the permission is read when she comes back.
      if (allowed) await readPermission();
      return allowed;
    } catch {
      wantedBy.current = null;
      showError('Nie udało się włączyć przypomnienia. Spróbuj ponownie.');
      return false;
    }
  };

  return { permission, switchOn };
}
