import { useRef, useState } from 'react';

/**
 * Returns a function that runs `action`, and whether it is running. While it is running, further calls are ignored,
 * such as a second press on a button. If `action` resolves to true, it has opened another screen. Calls are then
 * ignored until this screen closes.
 */
export function useSingleFlight<Args extends unknown[]>(action: (...args: Args) => Promise<unknown>) {
  const inFlight = useRef(false);
  const [busy, setBusy] = useState(false);
  const run = async (...args: Args) => {
    if (inFlight.current) return;
    inFlight.current = true;
    setBusy(true);
    let hasOpenedScreen = false;
    try {
      hasOpenedScreen = (await action(...args)) === true;
    } finally {
      inFlight.current = hasOpenedScreen;
      setBusy(hasOpenedScreen);
    }
  };
  return [run, busy] as const;
}
