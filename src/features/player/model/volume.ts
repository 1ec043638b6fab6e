/** Volumes are percents, shown and set in steps. */
export const VOLUME_STEP = 10;

export function clampVolume(value: number): number {
  if (!Number.isFinite(value)) return 100;
  return Math.min(100, Math.max(0, Math.round(value / VOLUME_STEP) * VOLUME_STEP));
}

/** The volume at a place on a slider of so many points. */
export const volumeAt = (offset: number, span: number) => (span > 0 ? clampVolume((offset / span) * 100) : 0);

export const stepVolume = (value: number, direction: 'up' | 'down') =>
  clampVolume(clampVolume(value) + (direction === 'up' ? VOLUME_STEP : -VOLUME_STEP));

/** From 0 to 1, as a player takes it. */
export const playerVolume = (value: number) => clampVolume(value) / 100;
