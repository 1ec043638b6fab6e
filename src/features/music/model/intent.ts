/** What should play now. `breakSilence`: it fades out for a break, in place of stopping. */
export type MusicIntent = { playlistId: string | null; playing: boolean; breakSilence?: boolean };

type Situation = {
  enabled: boolean;
  /** Of the current part. */
  playlistId: string | null;
  playback: 'ready' | 'playing' | 'paused';
  overlayOpen: boolean;
  onBreak: boolean;
  completed: boolean;
};

export function musicIntent(now: Situation): MusicIntent {
  if (!now.enabled || now.completed) return { playlistId: null, playing: false };
  if (now.onBreak) return { playlistId: now.playlistId, playing: false, breakSilence: true };
  return { playlistId: now.playlistId, playing: now.playback === 'playing' && !now.overlayOpen };
}

/** Whether our music is silent because she listens to that of another application. */
export type SilenceState = { silenced: boolean };

export type SilenceEvent =
  /** Null: the phone cannot tell. */
  { type: 'opened'; otherAudioPlaying: boolean | null } | { type: 'other-started' } | { type: 'slider' };

export const SILENCE_INITIAL: SilenceState = { silenced: false };

/** Only her own hand on the slider brings our music back. */
export function silenceReducer(state: SilenceState, event: SilenceEvent): SilenceState {
  const silenced = event.type === 'opened' ? event.otherAudioPlaying === true : event.type === 'other-started';
  return silenced === state.silenced ? state : { silenced };
}
