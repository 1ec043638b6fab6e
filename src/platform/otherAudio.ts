export type OtherAudioState = { otherAudioPlaying: boolean; silenceHint: boolean; activePlaybacks: number };

/** Describes the audio that other apps are playing. Always null on Android, where the app can't detect it yet. */
export const otherAudioState = (): OtherAudioState | null => null;

/**
 * Calls `callback` with the audio source when another app starts to play. On Android, the app can't detect this, so the
 * callback is never called. Returns a function that removes the callback.
 */
export const watchOtherAudioStart =
  (_callback: (source: string) => void): (() => void) =>
  () => {};
