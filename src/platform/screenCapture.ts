import { useFocusEffect } from 'expo-router';
import { allowScreenCaptureAsync, preventScreenCaptureAsync } from 'expo-screen-capture';
import { useCallback } from 'react';
import { APP_ENV, APP_NAME } from './build';

/** No screenshots until the returned function is called; where nothing can prevent them, the film plays all the same. */
export function blockScreenCapture(key: string): () => void {
  preventScreenCaptureAsync(key).catch(() => {});
  return () => {
    allowScreenCaptureAsync(key).catch(() => {});
  };
}

/** Only staging builds that say so in their name may be captured. */
export const screenCaptureBlocked = (environment = APP_ENV, appName = APP_NAME): boolean =>
  !(environment === 'staging' && appName.includes('[STAGING]'));

/** No screenshots while the screen is in front, or while `active` there. */
export function useScreenCaptureBlock(key: string, active = true) {
  const isBlocked = active && screenCaptureBlocked();
  useFocusEffect(useCallback(() => (isBlocked ? blockScreenCapture(key) : undefined), [key, isBlocked]));
}
