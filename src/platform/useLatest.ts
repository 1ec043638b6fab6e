import { useRef } from 'react';

/** Returns a ref with the latest value, for callbacks that were created in an earlier render. */
export function useLatest<T>(value: T) {
  const latestRef = useRef(value);
  latestRef.current = value;
  return latestRef;
}
