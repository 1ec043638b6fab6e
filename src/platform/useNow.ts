import { useEffect, useState } from 'react';
import { getServerAheadMs } from './serverTime';
import { onAppStateChange, readAppState } from './useAppState';

/** Returns the current time of the device, and updates it every `intervalMs` while the app is in the foreground. */
export function useNow(intervalMs: number): number {
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    let timer: ReturnType<typeof setInterval> | undefined;
    const stop = () => {
      clearInterval(timer);
      timer = undefined;
    };
    const start = () => {
      timer ??= setInterval(() => setNow(Date.now()), intervalMs);
    };
    if (readAppState() !== 'background') start();
    const stopListening = onAppStateChange((state) => {
      if (state === 'background') return stop();
      if (state === 'active') setNow(Date.now());
      start();
    });
    return () => {
      stopListening();
      stop();
    };
  }, [intervalMs]);
  return now;
}

/** Like `useNow`, but returns the time of the server. The clock of the device may be wrong by hours. */
export const useServerNow = (intervalMs: number): number => useNow(intervalMs) + getServerAheadMs();
