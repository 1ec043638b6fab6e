import { useIsFocused } from 'expo-router';
import { type ReactNode, startTransition, useEffect, useState } from 'react';

/** By then the open tab has been drawn, and its data have come. */
const OPEN_TAB_MS = 1500;

/** A phone builds all four tabs at once: one that lies behind waits for the open one, or until she goes there. */
export function BehindTab({ children }: { children: ReactNode }) {
  const isFocused = useIsFocused();
  const [isDrawn, setDrawn] = useState(isFocused);
  if (isFocused && !isDrawn) setDrawn(true);
  useEffect(() => {
    if (isDrawn) return;
    // In small steps, between which her touches come first.
    const timer = setTimeout(() => startTransition(() => setDrawn(true)), OPEN_TAB_MS);
    return () => clearTimeout(timer);
  }, [isDrawn]);
  return isDrawn && children;
}
