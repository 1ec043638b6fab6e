import { useFocusEffect } from 'expo-router';
import { useCallback } from 'react';
import { addHardwareBackHandler } from './hardwareBack';
import { useLatestRef } from './useLatestRef';

/**
 * While the screen has the focus, calls `handler` when the user presses the back button of the device, or Escape in the
 * browser. If the handler returns true, the screen stays open.
 */
export function useHardwareBackHandler(handler: () => boolean) {
  const latestHandlerRef = useLatestRef(handler);
  useFocusEffect(useCallback(() => addHardwareBackHandler(() => latestHandlerRef.current()), [latestHandlerRef]));
}
