/** A sound file that is part of the app, or the URL of a sound file. */
export type TrackSource = number | { uri: string };

export type TrackStatus = {
  /** Position in the track, in seconds. */
  currentTime: number;
  isLoaded: boolean;
  isBuffering: boolean;
  playing: boolean;
  didJustFinish: boolean;
  playbackState: string | null;
  reasonForWaitingToPlay: string | null;
};

export type TrackPlayer = {
  /** Volume from 0 to 1. */
  volume: number;
  readonly playing: boolean;
  readonly currentStatus: TrackStatus;
  replace(source: TrackSource): void;
  play(): void;
  pause(): void;
  addListener(event: 'playbackStatusUpdate', listener: (status: TrackStatus) => void): { remove(): void };
  remove(): void;
  /** Frees the native resources of the player. Undefined in the browser, where the player has no such resources. */
  release?(): void;
};
