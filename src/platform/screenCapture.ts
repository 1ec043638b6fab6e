import { useFocusEffect } from 'expo-router';
import { allowScreenCaptureAsync, preventScreenCaptureAsync } from 'expo-screen-capture';
import { useCallback } from 'react';
import { APP_ENV, APP_NAME } from './build';

/**
 * Blocks screenshots until the returned function is called. If the device can't block them, nothing fails, so that
 * videos still play.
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

/** Blocks screenshots while the screen has the focus and `active` is true. */
export function useScreenCaptureBlock(key: string, active = true) {
  const isBlocked = active && screenCaptureBlocked();
  useFocusEffect(useCallback(() => (isBlocked ? blockScreenCapture(key) : undefined), [key, isBlocked]));
}
