import { useSyncExternalStore } from 'react';
import { AppState } from 'react-native';

/** In the browser a hidden page counts as "background"; "inactive" exists on phones alone. */
export const readAppState = () => AppState.currentState ?? 'active';

export function onAppState(listener: (state: string) => void): () => void {
  const subscription = AppState.addEventListener('change', listener);
  return () => subscription.remove();
}

/** The state of the application; its caller is drawn again on every change. */
export const useAppState = (): string => useSyncExternalStore(onAppState, readAppState);
