/** How the volumes of two tracks move while one takes over from the other. Times in milliseconds. */

export const CROSSFADE_MS = 250;
export const CROSSFADE_STEP_MS = 25;
export const BREAK_FADE_MS = 1000;
export const BREAK_FADE_STEP_MS = 50;

export const clampGain = (gain: number) => Math.min(1, Math.max(0, gain));

/** On a quarter of a circle the two together stay equally loud. */
export function crossfadeGains(elapsed: number, duration = CROSSFADE_MS) {
  const progress = duration > 0 ? clampGain(elapsed / duration) : 1;
  const angle = (progress * Math.PI) / 2;
  return { out: Math.cos(angle), in: Math.sin(angle) };
}

/** When the volumes change; the last step ends the fade. */
export function crossfadeSchedule(duration = CROSSFADE_MS, step = CROSSFADE_STEP_MS): number[] {
  if (duration <= 0) return [0];
  if (step <= 0) return [duration];
  const steps = Math.ceil(duration / step);
  return Array.from({ length: steps }, (_, i) => Math.min((i + 1) * step, duration));
}

type Silence = { muted: boolean; silencedForOtherAudio: boolean };

/** The volume setting, 0 to 100, as the players take it. */
export function musicGain(volume: number, { muted, silencedForOtherAudio }: Silence): number {
  if (muted || silencedForOtherAudio) return 0;
  return Number.isFinite(volume) ? clampGain(Math.round(volume) / 100) : 1;
}
