import { BackHandler } from 'react-native';

/**
 * Calls `handler` when the user presses the back button of the device. The handler that was added last is called first.
 * If it returns true, the screen stays open and no other handler is called. Returns a function that removes the
 * handler.
 */
export function addHardwareBackHandler(handler: () => boolean): () => void {
  const subscription = BackHandler.addEventListener('hardwareBackPress', handler);
  return () => subscription.remove();
}
