import { useEffect, useState } from 'react';
import { getServerClockAheadMs } from './serverTime';
import { addAppStateListener, readAppState } from './useAppState';

/** Returns the current time of the device, and updates it every `intervalMs` while the app is in the foreground. */
export function useNow(intervalMs: number): number {
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    let timer: ReturnType<typeof setInterval> | undefined;
    const stopTimer = () => {
      clearInterval(timer);
      timer = undefined;
    };
    const startTimer = () => {
      timer ??= setInterval(() => setNow(Date.now()), intervalMs);
    };
    if (readAppState() !== 'background') startTimer();
    const removeAppStateListener = addAppStateListener((state) => {
      if (state === 'background') return stopTimer();
      if (state === 'active') setNow(Date.now());
      startTimer();
    });
    return () => {
      removeAppStateListener();
      stopTimer();
    };
  }, [intervalMs]);
  return now;
}

/** Like `useNow`, but returns the time of the server, because the device's clock can be wrong by hours. */
export const useServerNow = (intervalMs: number): number => useNow(intervalMs) + getServerClockAheadMs();
