import { useFocusEffect } from 'expo-router';
import { allowScreenCaptureAsync, preventScreenCaptureAsync } from 'expo-screen-capture';
import { useCallback } from 'react';
import { APP_ENV, APP_NAME } from './build';

/**
 * Blocks screenshots until the returned function is called. Devices that can't block screenshots still play the videos,
 * so errors are ignored.
 */
export function blockScreenCapture(key: string): () => void {
  preventScreenCaptureAsync(key).catch(() => {});
  return () => {
    allowScreenCaptureAsync(key).catch(() => {});
  };
}

/** Screenshots are only allowed in staging builds that have "[STAGING]" in their name. */
export const screenCaptureBlocked = (environment = APP_ENV, appName = APP_NAME): boolean =>
  !(environment === 'staging' && appName.includes('[STAGING]'));

/** Blocks screenshots while the screen has the focus and `isActive` is true. */
export function useScreenCaptureBlock(key: string, isActive = true) {
  const shouldBlock = isActive && screenCaptureBlocked();
  useFocusEffect(useCallback(() => (shouldBlock ? blockScreenCapture(key) : undefined), [key, shouldBlock]));
}
