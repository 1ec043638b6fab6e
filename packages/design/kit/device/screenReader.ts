import { useEffect, useState } from 'react';
import { AccessibilityInfo, type HostInstance } from 'react-native';

// The last answer of the phone, so that only the very first component starts with a guess.
let lastKnown = false;

/** Whether a screen reader runs: what hides by itself stays for it. */
export function useScreenReaderEnabled(): boolean {
  const [enabled, setEnabled] = useState(lastKnown);
  useEffect(() => {
    const update = (next: boolean) => {
      lastKnown = next;
      setEnabled(next);
    };
    AccessibilityInfo.isScreenReaderEnabled().then(update, () => {});
    const subscription = AccessibilityInfo.addEventListener('screenReaderChanged', update);
    return () => subscription.remove();
  }, []);
  return enabled;
}

/** Reads a text out loud, wherever the focus is. */
export const announce = (text: string): void => AccessibilityInfo.announceForAccessibility(text);

/** Moves the screen reader onto a view. */
export function moveFocus(view: HostInstance): void {
  try {
    AccessibilityInfo.sendAccessibilityEvent(view, 'focus');
  } catch {} // fails for a view that is gone by now, and would end the application
}
