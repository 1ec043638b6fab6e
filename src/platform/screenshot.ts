// `NATIVE` is not part of the public API of the package. An update can change it, so only this file should use it.
import { NATIVE } from '@sentry/react-native/dist/js/wrapper';
import { sentryEnabled } from './crash';
import type { Screenshot } from './screenshotTypes';

/** Takes a screenshot. Returns null if that is not possible. */
export async function takeScreenshot(): Promise<Screenshot | null> {
  if (!sentryEnabled()) return null;
  try {
    const [screenshot] = (await NATIVE.captureScreenshot()) ?? [];
    if (!screenshot) return null;
    const base64 = await NATIVE.encodeToBase64(screenshot.data);
    return { ...screenshot, uri: base64 ? `data:${screenshot.contentType};base64,${base64}` : null };
  } catch {
    return null;
  }
}
