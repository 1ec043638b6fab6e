import { useIsFocused } from 'expo-router';
import { type ReactNode, startTransition, useEffect, useState } from 'react';

/** After this time, the open tab has usually been rendered with its data. */
const BACKGROUND_TAB_DELAY_MS = 1500;

/**
 * Android mounts all four tabs at once. This component renders the content of a background tab later, or as soon as the
 * user opens the tab.
 */
export function DeferredTab({ children }: { children: ReactNode }) {
  const isFocused = useIsFocused();
  const [shouldRender, setShouldRender] = useState(isFocused);
  if (isFocused && !shouldRender) setShouldRender(true);
  useEffect(() => {
    if (shouldRender) return;
    // React can interrupt a transition, so the app still responds to touches.
    const renderTimer = setTimeout(() => startTransition(() => setShouldRender(true)), BACKGROUND_TAB_DELAY_MS);
    return () => clearTimeout(renderTimer);
  }, [shouldRender]);
  return shouldRender && children;
}
