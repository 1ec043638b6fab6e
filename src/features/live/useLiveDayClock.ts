import { useEffect, useReducer } from 'react';
import { atTime } from '@/platform/atTime';
import { onAppState } from '@/platform/useAppState';
import { LIVE_JOIN_LEAD_MS, LIVE_KEEP_AWAKE_LEAD_MS, liveEndMs, startMsOf } from './model/timing';

/** The current time. Draws its screen again whenever a rule for live days may answer otherwise than before. */
export function useLiveDayClock(startsAt?: string, liveEndedAt?: string, liveDurationMinutes?: number): number {
  const [, drawAgain] = useReducer((count: number) => count + 1, 0);
  useEffect(() => {
    const start = startMsOf(startsAt);
    const end = liveEndMs(startsAt, liveEndedAt, liveDurationMinutes);
    const edges = [start - LIVE_JOIN_LEAD_MS, start - LIVE_KEEP_AWAKE_LEAD_MS, start, end];
    const ahead = edges.filter((edge) => edge > Date.now() && Number.isFinite(edge));
    const timers = ahead.map((edge) => atTime(edge, drawAgain));
    return () => {
      for (const cancel of timers) cancel();
    };
  }, [startsAt, liveEndedAt, liveDurationMinutes]);

  useEffect(() => onAppState((state) => state === 'active' && drawAgain()), []);
  return Date.now();
}
