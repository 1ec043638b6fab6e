import { useEffect, useState } from 'react';

/**
 * Returns true when `condition` has been true for `durationMs` without interruption. With `canStartTrue`, the result is
 * true immediately if the condition is already true at the first render.
 */
export function useHasBeenTrueFor(condition: boolean, durationMs: number, canStartTrue = false): boolean {
  const [hasElapsed, setHasElapsed] = useState(condition && canStartTrue);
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
