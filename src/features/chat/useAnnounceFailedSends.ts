import { announce } from '@melvoras/design/kit/device/screenReader';
import { useEffect, useRef } from 'react';
import type { PendingMessage } from './model/room';

/** Tells the screen reader when a message of hers did not get through; once, however many they are. */
export function useAnnounceFailedSends(pending: PendingMessage[]): void {
  const known = useRef<string[]>(null);
  useEffect(() => {
    const failed = pending.filter(({ status }) => status === 'failed').map(({ cid }) => cid);
    if (known.current && failed.some((cid) => !known.current?.includes(cid))) announce('Nie wysłano wiadomości');
    known.current = failed;
  }, [pending]);
}
