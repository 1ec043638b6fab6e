/** The user changes a volume in steps of this size. All volumes in this file are percentages from 0 to 100. */
export const VOLUME_STEP = 10;

export function clampVolume(value: number): number {
  if (!Number.isFinite(value)) return 100;
  return Math.min(100, Math.max(0, Math.round(value / VOLUME_STEP) * VOLUME_STEP));
}

/** Returns the volume for a touch on the slider. `offset` is the distance from the left end of its track. */
export const volumeAt = (offset: number, trackLength: number) =>
  trackLength > 0 ? clampVolume((offset / trackLength) * 100) : 0;

export const stepVolume = (value: number, direction: 'up' | 'down') =>
  clampVolume(clampVolume(value) + (direction === 'up' ? VOLUME_STEP : -VOLUME_STEP));

/** Converts a percentage to the range from 0 to 1, which the video player expects. */
export const playerVolume = (value: number) => clampVolume(value) / 100;
