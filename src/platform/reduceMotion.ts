import { useReducedMotion } from '@melvoras/design/kit/device/motion';
import { useSyncExternalStore } from 'react';
import { devToolsEnabled } from './build';

// Set by the tester tools to preview the app with or without animations. Null means: use the setting of the device.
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

/** True if animations should be left out. Only for the live room and its chat. Other screens use `useReducedMotion`. */
export function useReduceMotion(): boolean {
  const systemSetting = useReducedMotion();
  return useSyncExternalStore(subscribeReduceMotionOverride, getReduceMotionOverride) ?? systemSetting;
}
