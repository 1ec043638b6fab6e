export { BreakScreen } from './components/BreakScreen';
export { BufferingIndicator } from './components/BufferingIndicator';
export { CAPTION_STYLE_DEFAULTS, Captions } from './components/Captions';
export { type Notice, PartNotice } from './components/PartNotice';
export { PartsSheet } from './components/PartsSheet';
export { PlayerControls } from './components/PlayerControls';
export { SettingsSheet } from './components/SettingsSheet';
export { StartPulse } from './components/StartPulse';
export { StopTrainingModal } from './components/StopTrainingModal';
export { FEATHER } from './components/VideoFeather';
export { VideosFailed } from './components/VideosFailed';
export { VolumeSlider } from './components/VolumeSlider';
export { BREAK_SECONDS, opensBreak, setBreakRunning, startBreak } from './model/breakTimer';
export { partNotice } from './model/copy';
export { nextEdgeNotice } from './model/edgeNotice';
export { playerHold } from './model/hold';
export { activeTargets, hitTest, playerLayout, videoFrame } from './model/layout';
export { closePlayerOverlay, openPlayerOverlay } from './model/overlay';
export { savesCompletion } from './model/savesCompletion';
export { clampScrub, skipAction } from './model/skip';
export { playerVolume } from './model/volume';
export { cueAt, parseVtt } from './model/vtt';
export { ExercisePager } from './pager/ExercisePager';
export { useCaptionCues } from './useCaptionCues';
export { SKIP_PAGE_CHANGE_MS, useControlsVisibility } from './useControlsVisibility';
export {
  type LiveQuality,
  PLAYER_SETTINGS_DEFAULTS,
  usePlayerSettingsLoaded,
  usePlayerSettingsStore,
  type VideoAlignment,
  type VideoQuality,
} from './usePlayerSettingsStore';
export { useTrainingStore } from './useTrainingStore';
