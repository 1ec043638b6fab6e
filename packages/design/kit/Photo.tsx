import { Image, type ImageProps } from 'expo-image';
import { useEffect, useState } from 'react';
import { Platform } from 'react-native';
import { useReducedMotion } from './device/motion';

/** A bundled picture, an address, or an address with its headers and cache key. */
export type PhotoSource = ImageProps['source'];

/** A browser sends none of our headers, and would fetch a picture that has some again and again. */
const withoutHeaders = (source: PhotoSource): PhotoSource =>
  source && typeof source === 'object' && 'uri' in source ? source.uri : source;

const drawn = Platform.OS === 'web' ? withoutHeaders : (source: PhotoSource) => source;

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
  return { attempt, onError: () => setFailed(attempt + 1) };
}

/** A photo that covers its frame. It is never spoken: the words beside it say what matters. */
export function Photo({ source, transition, ...rest }: ImageProps) {
  const still = useReducedMotion();
  // A connection that was gone for a moment must not leave an empty frame for the rest of the day.
  const { attempt, onError } = useAttempt();
  return (
    <Image
      key={attempt}
      aria-hidden
      contentFit="cover"
      source={drawn(source)}
      transition={still ? null : transition}
      onError={onError}
      {...rest}
    />
  );
}
