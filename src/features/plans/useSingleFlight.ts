import { useRef, useState } from 'react';

/** One operation at a time: what is asked for meanwhile is dropped. Gives whether one is running, and what runs it. */
export function useSingleFlight() {
  const inFlight = useRef(false);
  const [busy, setBusy] = useState(false);
  const run = async (operation: () => Promise<void>) => {
    if (inFlight.current) return;
    inFlight.current = true;
    setBusy(true);
    try {
      await operation();
    } finally {
      inFlight.current = false;
      setBusy(false);
    }
  };
  return [busy, run] as const;
}
