import { useEffect, useState } from 'react';
import { serverAhead } from './serverTime';
import { onAppState, readAppState } from './useAppState';

/** The current time, read again after every `period` milliseconds while the application is on the screen. */
export function useNow(period: number): number {
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    let timer: ReturnType<typeof setInterval> | undefined;
    const stop = () => {
      clearInterval(timer);
      timer = undefined;
    };
    const start = () => {
      timer ??= setInterval(() => setNow(Date.now()), period);
    };
    if (readAppState() !== 'background') start();
    const stopListening = onAppState((state) => {
      if (state === 'background') return stop();
      if (state === 'active') setNow(Date.now());
      start();
    });
    return () => {
      stopListening();
      stop();
    };
  }, [period]);
  return now;
}

/** Her days go by the server's clock, on every screen: a phone's may be hours off. */
export const useServerNow = (period: number): number => useNow(period) + serverAhead();
