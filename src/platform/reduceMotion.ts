import { useReducedMotion } from '@melvoras/design/kit/device/motion';
import { useEffect, useState, useSyncExternalStore } from 'react';
import { AccessibilityInfo } from 'react-native';
import { devToolsEnabled } from './build';

// The last answer of the system; before it there is the animation library's, read once at the start.
let lastKnown: boolean | undefined;

// What the makers force for a preview; null follows the system.
let override: boolean | null = null;
const listeners = new Set<() => void>();

export const getReduceMotionOverride = (): boolean | null => override;

export function setReduceMotionOverride(value: boolean | null): void {
  if (!devToolsEnabled() || value === override) return;
  override = value;
  for (const listener of [...listeners]) listener();
}

export function subscribeReduceMotionOverride(listener: () => void): () => void {
  listeners.add(listener);
  return () => {
    listeners.delete(listener);
  };
}

/** Whether to leave animations out: for the live room and its chat. Other screens ask the kit's `useReducedMotion`. */
export function useReduceMotion(): boolean {
  const atStart = useReducedMotion();
  const [system, setSystem] = useState(lastKnown ?? atStart);
  useEffect(() => {
    const update = (reduced: boolean) => {
      lastKnown = reduced;
      setSystem(reduced);
    };
    AccessibilityInfo.isReduceMotionEnabled().then(update, () => {});
    const subscription = AccessibilityInfo.addEventListener('reduceMotionChanged', update);
    return () => subscription.remove();
  }, []);
  return useSyncExternalStore(subscribeReduceMotionOverride, getReduceMotionOverride) ?? system;
}
