import { useEffect, useState } from 'react';

/**
 * Returns true when `condition` has been true for `durationMs` without a break. With `countsFromStart`, a condition
 * that is true at the first render counts immediately.
 */
export function useHasBeenTrueFor(condition: boolean, durationMs: number, countsFromStart = false): boolean {
  const [hasElapsed, setHasElapsed] = useState(condition && countsFromStart);
  useEffect(() => {
    if (!condition) return;
    const timer = setTimeout(() => setHasElapsed(true), durationMs);
    return () => {
      clearTimeout(timer);
      setHasElapsed(false);
    };
  }, [condition, durationMs]);
  return condition && hasElapsed;
}
