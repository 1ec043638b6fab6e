import { useSyncExternalStore } from 'react';
import { AppState } from 'react-native';

/**
 * Returns "active", "background" or "inactive". In the browser, a hidden page counts as "background", and "inactive"
 * does not occur.
 */
export const readAppState = () => AppState.currentState ?? 'active';

export function onAppStateChange(listener: (state: string) => void): () => void {
  const subscription = AppState.addEventListener('change', listener);
  return () => subscription.remove();
}

/** Returns the state of the app, and renders the component again when the state changes. */
export const useAppState = (): string => useSyncExternalStore(onAppStateChange, readAppState);
