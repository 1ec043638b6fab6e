import { allowScreenCaptureAsync, preventScreenCaptureAsync } from 'expo-screen-capture';

/** No screenshots until the returned function is called; a phone that cannot prevent them shows the film all the same. */
export function blockScreenCapture(key: string): () => void {
  preventScreenCaptureAsync(key).catch(() => {});
  return () => {
    allowScreenCaptureAsync(key).catch(() => {});
  };
}
