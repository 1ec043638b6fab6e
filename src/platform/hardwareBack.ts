import { BackHandler } from 'react-native';

/**
 * Calls the handler when the user presses the back button of the device. The newest handler is called first. If it
 * returns true, the other handlers are not called and the screen stays open. Returns a function to remove it.
 */
export function onHardwareBack(handler: () => boolean): () => void {
  const subscription = BackHandler.addEventListener('hardwareBackPress', handler);
  return () => subscription.remove();
}
