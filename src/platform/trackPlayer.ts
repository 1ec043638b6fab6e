/** A sound file that was imported by the app, or a URL. */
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
  /** From 0 to 1. */
  volume: number;
  readonly playing: boolean;
  readonly currentStatus: TrackStatus;
  replace(source: TrackSource): void;
  play(): void;
  pause(): void;
  addListener(event: 'playbackStatusUpdate', listener: (status: TrackStatus) => void): { remove(): void };
  remove(): void;
  /** Frees the native resources of the player. Missing in the browser, which has no such resources. */
  release?(): void;
};
