import { useEffect, useState } from 'react';
import { useReducedMotion } from './device/motion';
import { PlatformPhoto } from './device/PlatformPhoto';
import type { PhotoProps } from './device/photoProps';

export type { PhotoSource } from './device/photoProps';

const FIRST_RETRY_MS = 2000;
const SLOWEST_RETRY_MS = 60_000;

/** Counts how often a photo has been tried; a failed one is due again, ever more rarely. */
function useAttempt() {
  const [attempt, setAttempt] = useState(0);
  const [failed, setFailed] = useState(0);
  useEffect(() => {
    if (failed <= attempt) return;
    const wait = Math.min(FIRST_RETRY_MS * 2 ** attempt, SLOWEST_RETRY_MS);
    const timer = setTimeout(() => setAttempt(failed), wait);
    return () => clearTimeout(timer);
  }, [attempt, failed]);
  return { attempt, fail: () => setFailed(attempt + 1) };
}

/**
 * A photo that fills its frame. It is never spoken: the words beside it say what matters.
 * Where something else can stand in for it, `onError` tells of the first failure.
 */
export function Photo({ transition, onError, ...rest }: PhotoProps) {
  const still = useReducedMotion();
  // A connection that was gone for a moment must not leave an empty frame for the rest of the day.
  const { attempt, fail } = useAttempt();
  return <PlatformPhoto key={attempt} transition={still ? null : transition} onError={onError ?? fail} {...rest} />;
}
