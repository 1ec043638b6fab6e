import type { Screenshot } from './screenshotPicture';

/** One blue point. */
const PICTURE = 'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNgYPj/HwADAgH/p2zQ0gAAAABJRU5ErkJggg==';

/** A browser takes none by itself; a test can say that it does. */
export async function takeScreenshot(): Promise<Screenshot | null> {
  if (!globalThis.device?.screenshot) return null;
  const data = Uint8Array.from(atob(PICTURE), (letter) => letter.charCodeAt(0));
  return { filename: '', data, contentType: 'image/png', uri: `data:image/png;base64,${PICTURE}` };
}
