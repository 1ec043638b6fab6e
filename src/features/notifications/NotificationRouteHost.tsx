import { useEffect, useRef, useState } from 'react';
import { openFromHost } from '@/navigation/navigate';
import { addNotificationTapListener, clearLastNotificationTap } from '@/platform/notifications';
import { notificationTarget } from './model/tapRouting';
import { useCurrentScreenState } from './useCurrentScreenState';

/** Opens the training of a tapped reminder. Waits until the current screen can be interrupted. */
export function NotificationRouteHost() {
  const { pathname, canOpenScreen } = useCurrentScreenState();
  const [pendingTap, setPendingTap] = useState<{ key: string; trainingUrl: string } | null>(null);
  /** The operating system can report the same tap twice. The second report is ignored. */
  const openedTapKeysRef = useRef(new Set<string>());

  useEffect(
    () =>
      addNotificationTapListener(({ key, data }) => {
        const address = notificationTarget(data);
        if (address && !openedTapKeysRef.current.has(key)) setPendingTap({ key, trainingUrl: address });
      }),
    [],
  );

  useEffect(() => {
    if (!pendingTap || !canOpenScreen) return;
    openedTapKeysRef.current.add(pendingTap.key);
    setPendingTap(null);
    clearLastNotificationTap().catch(() => {});
    openFromHost(pathname, pendingTap.trainingUrl);
  }, [pendingTap, canOpenScreen, pathname]);

  return null;
}
