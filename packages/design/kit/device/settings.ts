declare global {
  /** What a test tells the browser forms of the device modules; nobody else writes it, and a phone never reads it. */
  var device:
    | {
        fontScale?: number;
        keyboardHeight?: number;
        screenReader?: boolean;
        notifications?: 'ask' | 'refuse' | 'blocked' | 'granted';
        /** The identifier of a tapped reminder. */
        tapped?: string;
        linksFail?: boolean;
        /** The addresses that were opened outside the application. */
        opened?: string[];
        cameraRefused?: boolean;
        otherAudio?: 'playing' | null;
        screenshot?: boolean;
      }
    | undefined;
}

/** Calls back after each change of `globalThis.device`, which its writer announces with the event "device". */
export function onDeviceChange(listener: () => void): () => void {
  window.addEventListener('device', listener);
  return () => window.removeEventListener('device', listener);
}
