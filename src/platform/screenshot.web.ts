import type { Screenshot } from './screenshotTypes';

/** A PNG image with one blue pixel. */
const TEST_IMAGE_BASE64 =
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNgYPj/HwADAgH/p2zQ0gAAAABJRU5ErkJggg==';

/** A web page can't take screenshots. Tests simulate one by setting `globalThis.device.screenshot`. */
export async function takeScreenshot(): Promise<Screenshot | null> {
  if (!globalThis.device?.screenshot) return null;
  const imageBytes = Uint8Array.from(atob(TEST_IMAGE_BASE64), (character) => character.charCodeAt(0));
  return {
    filename: '',
    data: imageBytes,
    contentType: 'image/png',
    uri: `data:image/png;base64,${TEST_IMAGE_BASE64}`,
  };
}
