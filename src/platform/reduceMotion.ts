import { useReducedMotion } from '@melvoras/design/kit/device/motion';
import { useSyncExternalStore } from 'react';
import { devToolsEnabled } from './build';

// The tester tools set this to preview the app with or without animations. Null means that the device setting applies.
let reduceMotionOverride: boolean | null = null;

const overrideListeners = new Set<() => void>();

export const getReduceMotionOverride = (): boolean | null => reduceMotionOverride;

export function setReduceMotionOverride(overrideValue: boolean | null): void {
  if (!devToolsEnabled() || overrideValue === reduceMotionOverride) return;
  reduceMotionOverride = overrideValue;
  for (const listener of [...overrideListeners]) listener();
}

export function subscribeReduceMotionOverride(listener: () => void): () => void {
  overrideListeners.add(listener);
  return () => {
    overrideListeners.delete(listener);
  };
}

/**
 * True if animations should be turned off. Only for the live room and its chat. Other screens use `useReducedMotion`.
 */
export function useReduceMotion(): boolean {
  const systemReducesMotion = useReducedMotion();
  return useSyncExternalStore(subscribeReduceMotionOverride, getReduceMotionOverride) ?? systemReducesMotion;
}
