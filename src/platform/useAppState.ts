import { useSyncExternalStore } from 'react';
import { AppState } from 'react-native';

/**
 * Returns "active", "background" or "inactive". In the browser, a hidden page counts as "background", and "inactive"
 * does not occur.
 */
export const readAppState = () => AppState.currentState ?? 'active';

export function addAppStateListener(listener: (state: string) => void): () => void {
  const subscription = AppState.addEventListener('change', listener);
  return () => subscription.remove();
}

/** Like `readAppState`, but renders the component again when the state changes. */
export const useAppState = (): string => useSyncExternalStore(addAppStateListener, readAppState);
