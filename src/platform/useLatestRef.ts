import { useRef } from 'react';

/** Returns a ref that always holds the latest value. Callbacks from an earlier render can read the value from it. */
export function useLatestRef<T>(value: T) {
  const latestRef = useRef(value);
  latestRef.current = value;
  return latestRef;
}
