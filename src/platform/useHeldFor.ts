import { useEffect, useState } from 'react';

/** Whether this has been so for a while, without a pause. */
export function useHeldFor(is: boolean, ms: number): boolean {
  const [isLong, setLong] = useState(false);
  useEffect(() => {
    if (!is) return;
    const timer = setTimeout(() => setLong(true), ms);
    return () => {
      clearTimeout(timer);
      setLong(false);
    };
  }, [is, ms]);
  return is && isLong;
}
