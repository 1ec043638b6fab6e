import { useRef } from 'react';

/** The newest value, for handlers that outlive the render they were made in. */
export function useLatest<T>(value: T) {
  const latest = useRef(value);
  latest.current = value;
  return latest;
}
