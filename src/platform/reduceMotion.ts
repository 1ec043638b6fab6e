import { useReducedMotion } from '@melvoras/design/kit/device/motion';
import { useSyncExternalStore } from 'react';
import { AccessibilityInfo } from 'react-native';
import { devToolsEnabled } from './build';

// The last answer of the system; before it there is the animation library's, read once at the start.
let system: boolean | undefined;
let isHeard = false;

// What the makers force for a preview; null follows the system.
let override: boolean | null = null;

const listeners = new Set<() => void>();
const tell = () => {
  for (const listener of [...listeners]) listener();
};

function hear(reduced: boolean) {
  if (reduced === system) return;
  system = reduced;
  tell();
}

export const getReduceMotionOverride = (): boolean | null => override;

export function setReduceMotionOverride(value: boolean | null): void {
  if (!devToolsEnabled() || value === override) return;
  override = value;
  tell();
}

export function subscribeReduceMotionOverride(listener: () => void): () => void {
  // Once for all listeners: in the browser the library can't stop more than one of them.
  if (!isHeard) {
    isHeard = true;
    AccessibilityInfo.isReduceMotionEnabled().then(hear, () => {});
    AccessibilityInfo.addEventListener('reduceMotionChanged', hear);
  }
  listeners.add(listener);
  return () => {
    listeners.delete(listener);
  };
}

/** Whether to leave animations out: for the live room and its chat. Other screens ask the kit's `useReducedMotion`. */
export function useReduceMotion(): boolean {
  const atStart = useReducedMotion();
  return useSyncExternalStore(subscribeReduceMotionOverride, () => override ?? system ?? atStart);
}
