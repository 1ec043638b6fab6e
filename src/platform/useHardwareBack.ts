import { useFocusEffect } from 'expo-router';
import { useCallback, useEffect, useRef } from 'react';
import { onHardwareBack } from './hardwareBack';

/** Hears the system back key while the screen is in front; answering true keeps the screen open. */
export function useHardwareBack(handler: () => boolean) {
  const latest = useRef(handler);
  useEffect(() => {
    latest.current = handler;
  });
  useFocusEffect(useCallback(() => onHardwareBack(() => latest.current()), []));
}
