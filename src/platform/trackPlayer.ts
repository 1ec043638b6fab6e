/** What a player of sound can load: a sound of the application, or an address. */
export type TrackSource = number | { uri: string };

export type TrackStatus = {
  /** Seconds. */
  currentTime: number;
  isLoaded: boolean;
  isBuffering: boolean;
  playing: boolean;
  didJustFinish: boolean;
  playbackState: string | null;
  reasonForWaitingToPlay: string | null;
};

export type TrackPlayer = {
  /** 0 to 1. */
  volume: number;
  readonly playing: boolean;
  readonly currentStatus: TrackStatus;
  replace(source: TrackSource): void;
  play(): void;
  pause(): void;
  addListener(event: 'playbackStatusUpdate', listener: (status: TrackStatus) => void): { remove(): void };
  remove(): void;
  /** Frees what the phone holds outside of JavaScript; a browser holds nothing there. */
  release?(): void;
};
