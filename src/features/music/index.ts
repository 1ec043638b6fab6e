export { musicCopy } from './model/copy';
export type { MusicLibrary } from './model/library';
export { useDayMusicLibrary } from './useDayMusicLibrary';
export { type TrainingMusic, type TrainingMusicInput, useTrainingMusic } from './useTrainingMusic';
