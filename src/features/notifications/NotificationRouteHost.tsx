import { useEffect, useRef, useState } from 'react';
import { openFromHost } from '@/navigation/navigate';
import { clearLastNotificationTap, onNotificationTap } from '@/platform/notifications';
import { notificationTarget } from './model/tapRouting';
import { useScreenInFront } from './useScreenInFront';

/** Opens the training of a tapped reminder, as soon as the current screen may be interrupted. */
export function NotificationRouteHost() {
  const { pathname, mayOpenScreen } = useScreenInFront();
  const [pendingTap, setPendingTap] = useState<{ key: string; address: string } | null>(null);
  /** Used to ignore a tap that the system reports twice. */
  const openedTapKeys = useRef(new Set<string>());

  useEffect(
    () =>
      onNotificationTap(({ key, data }) => {
        const address = notificationTarget(data);
        if (address && !openedTapKeys.current.has(key)) setPendingTap({ key, address });
      }),
    [],
  );

  useEffect(() => {
    if (!pendingTap || !mayOpenScreen) return;
    openedTapKeys.current.add(pendingTap.key);
    setPendingTap(null);
    clearLastNotificationTap().catch(() => {});
    openFromHost(pathname, pendingTap.address);
  }, [pendingTap, mayOpenScreen, pathname]);

  return null;
}
