import { subscribeToDeviceChanges } from '@melvoras/design/kit/device/simulatedDevice';

export type OtherAudioState = { otherAudioPlaying: boolean; silenceHint: boolean; activePlaybacks: number };

const isOtherAudioPlaying = () => globalThis.device?.otherAudio === 'playing';

/** A web page can't detect the audio of other apps. Tests simulate it by setting `globalThis.device.otherAudio`. */
export const otherAudioState = (): OtherAudioState | null =>
  isOtherAudioPlaying() ? { otherAudioPlaying: true, silenceHint: true, activePlaybacks: 1 } : null;

export function watchOtherAudioStart(callback: (source: string) => void): () => void {
  let wasPlaying = isOtherAudioPlaying();
  return subscribeToDeviceChanges(() => {
    if (isOtherAudioPlaying() && !wasPlaying) callback('unknown');
    wasPlaying = isOtherAudioPlaying();
  });
}
