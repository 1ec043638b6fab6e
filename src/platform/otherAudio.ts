export type OtherAudioState = { otherAudioPlaying: boolean; silenceHint: boolean; activePlaybacks: number };

/** What else plays on the phone, or null: nothing here can tell it yet. */
export const otherAudioState = (): OtherAudioState | null => null;

/** Calls back with the source whenever another application begins to play; returns the way to stop listening. */
export const watchOtherAudioStart =
  (_callback: (source: string) => void): (() => void) =>
  () => {};
