// Screens whose code comes after the start. They share one file: whatever two files share, the bundler adds to the start.
export { DesignFlowScreen } from '@/features/design-catalogue/DesignFlowScreen';
export { DesignKitchenSink } from '@/features/design-catalogue/DesignKitchenSink';
export { DesignStoryScreen } from '@/features/design-catalogue/DesignStoryScreen';
export { TrainingPlaybackScreen } from '@/features/player/PlaybackScreen';
