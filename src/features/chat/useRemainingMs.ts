import { useEffect, useReducer } from 'react';

/** The time left until then. Draws its caller again whenever a whole second of it has passed. */
export function useRemainingMs(until: number): number {
  const [ticks, drawAgain] = useReducer((times: number) => times + 1, 0);
  const left = Math.max(0, until - Date.now());
  // biome-ignore lint/correctness/useExhaustiveDependencies: each tick sets the next
  useEffect(() => {
    const now = Math.max(0, until - Date.now());
    if (now === 0) return;
    const timer = setTimeout(drawAgain, now % 1000 || 1000);
    return () => clearTimeout(timer);
  }, [until, ticks]);
  return left;
}
