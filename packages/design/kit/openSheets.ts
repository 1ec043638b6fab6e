import { useEffect, useSyncExternalStore } from 'react';
import { ignoreSecondTap } from './device/secondTap';

let count = 0;
const listeners = new Set<() => void>();

function add(change: 1 | -1) {
  count += change;
  for (const tell of listeners) tell();
}

/** Counts a window over the screens, and keeps the second of two quick taps from what has just opened or been uncovered. */
export function useOpenSheet(isOpen: boolean): void {
  useEffect(() => {
    if (!isOpen) return;
    add(1);
    ignoreSecondTap();
    return () => {
      add(-1);
      ignoreSecondTap();
    };
  }, [isOpen]);
}

function subscribe(tell: () => void) {
  listeners.add(tell);
  return () => {
    listeners.delete(tell);
  };
}

export const isSheetOpen = (): boolean => count > 0;

/** Whether a sheet or a dialog stands over the screens: nothing else may open by itself then. */
export const useIsSheetOpen = (): boolean => useSyncExternalStore(subscribe, isSheetOpen, isSheetOpen);
