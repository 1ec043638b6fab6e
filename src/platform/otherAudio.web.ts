import { onDeviceChange } from '@melvoras/design/kit/device/settings';

export type OtherAudioState = { otherAudioPlaying: boolean; silenceHint: boolean; activePlaybacks: number };

const isPlaying = () => globalThis.device?.otherAudio === 'playing';

/** A web page can't detect the audio of other apps. Tests simulate it by setting `globalThis.device.otherAudio`. */
export const otherAudioState = (): OtherAudioState | null =>
  isPlaying() ? { otherAudioPlaying: true, silenceHint: true, activePlaybacks: 1 } : null;

export function watchOtherAudioStart(callback: (source: string) => void): () => void {
  let wasPlaying = isPlaying();
  return onDeviceChange(() => {
    if (isPlaying() && !wasPlaying) callback('unknown');
    wasPlaying = isPlaying();
  });
}
