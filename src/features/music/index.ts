import type { Exercise } from '@/data/records';
import type { OtherAudioState } from '@/platform/otherAudio';

export { musicCopy } from './model/copy';

type Track = { id: string; title: string; source: number | { uri: string } };
type Playlist = { id: string; tracks: Track[] };

/** The music of a training: its playlists, and which one plays under which part. */
export type MusicLibrary = {
  playlists: Record<string, Playlist>;
  bySegment: Record<string, string | null>;
  byKind?: Partial<Record<Exercise['kind'], string>>;
};

export type TrainingMusicInput = {
  library: MusicLibrary | null;
  segments: readonly Pick<Exercise, 'id' | 'kind'>[];
  currentIndex: number;
  playback: 'ready' | 'playing' | 'paused';
  overlayOpen: boolean;
  onBreak: boolean;
  breakHeld: boolean;
  completed: boolean;
  /** 0 to 100. */
  musicVolume: number;
  muted: boolean;
};

export type TrainingMusic = {
  silencedForOtherAudio: boolean;
  unsilence(): void;
  otherAudio: OtherAudioState | null;
  nowPlaying: string | null;
};

const SILENCE: TrainingMusic = {
  silencedForOtherAudio: false,
  unsilence() {},
  otherAudio: null,
  nowPlaying: null,
};

/** Trainings are silent until their music lands here. */
export const useTrainingMusic = (_player: TrainingMusicInput): TrainingMusic => SILENCE;

export const useDayMusicLibrary = (_trainingId: string): MusicLibrary | null => null;
