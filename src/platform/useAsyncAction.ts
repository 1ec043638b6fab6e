import { useRef, useState } from 'react';

/**
 * Returns a function that runs `action`, and a boolean that is true while `action` is running. During this time,
 * further calls are ignored, such as a second press on the same button. If `action` resolves to true, it has opened
 * another screen. Further calls are then ignored until the current screen closes.
 */
export function useAsyncAction<Args extends unknown[]>(action: (...args: Args) => Promise<unknown>) {
  const isRunningRef = useRef(false);
  const [isRunning, setIsRunning] = useState(false);
  const runAction = async (...args: Args) => {
    if (isRunningRef.current) return;
    isRunningRef.current = true;
    setIsRunning(true);
    let hasOpenedScreen = false;
    try {
      hasOpenedScreen = (await action(...args)) === true;
    } finally {
      isRunningRef.current = hasOpenedScreen;
      setIsRunning(hasOpenedScreen);
    }
  };
  return [runAction, isRunning] as const;
}
