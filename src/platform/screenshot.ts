// Not in the package's public index: no other file may use it.
import { NATIVE } from '@sentry/react-native/dist/js/wrapper';
import { sentryEnabled } from './crash';
import type { Screenshot } from './screenshotPicture';

/** A picture of what is on the screen now, or null where none can be taken. */
export async function takeScreenshot(): Promise<Screenshot | null> {
  if (!sentryEnabled()) return null;
  try {
    const [shot] = (await NATIVE.captureScreenshot()) ?? [];
    if (!shot) return null;
    const text = await NATIVE.encodeToBase64(shot.data);
    return { ...shot, uri: text ? `data:${shot.contentType};base64,${text}` : null };
  } catch {
    return null;
  }
}
