import { BackHandler } from 'react-native';

/** The newest handler is asked first; the one that answers true keeps the key for itself. */
export function onHardwareBack(handler: () => boolean): () => void {
  const subscription = BackHandler.addEventListener('hardwareBackPress', handler);
  return () => subscription.remove();
}
