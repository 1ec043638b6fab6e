import { useEffect, useState } from 'react';

/** A spinner says enough for so long; after that she wants to know why. */
const STUCK_MS = 10_000;

/** Tells when a film has kept her waiting for too long. */
export function useStuckFilm(isWaiting: boolean) {
  const [isStuck, setStuck] = useState(false);
  useEffect(() => {
    if (!isWaiting) setStuck(false);
    if (!isWaiting || isStuck) return;
    const timer = setTimeout(() => setStuck(true), STUCK_MS);
    return () => clearTimeout(timer);
  }, [isWaiting, isStuck]);

  return { isStuck: isWaiting && isStuck, waitAgain: () => setStuck(false) };
}
