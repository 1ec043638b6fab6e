import { useEffect, useRef, useState } from 'react';
import { openFromHost } from '@/navigation/navigate';
import { forgetLastTap, onNotificationTap } from '@/platform/notifications';
import { notificationTarget } from './model/tapRouting';
import { useScreenInFront } from './useScreenInFront';

/** Opens the day behind a tapped reminder, as soon as nothing important is in front. */
export function NotificationRouteHost() {
  const { pathname, mayOpenScreen } = useScreenInFront();
  const [pending, setPending] = useState<{ key: string; address: string } | null>(null);
  /** A phone may tell of one tap twice. */
  const opened = useRef(new Set<string>());

  useEffect(
    () =>
      onNotificationTap(({ key, data }) => {
        const address = notificationTarget(data);
        if (address && !opened.current.has(key)) setPending({ key, address });
      }),
    [],
  );

  useEffect(() => {
    if (!pending || !mayOpenScreen) return;
    opened.current.add(pending.key);
    setPending(null);
    forgetLastTap().catch(() => {});
    openFromHost(pathname, pending.address);
  }, [pending, mayOpenScreen, pathname]);

  return null;
}
