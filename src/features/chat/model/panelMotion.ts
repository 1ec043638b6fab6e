import type { ChatMode } from './room';

/** Where the panel's top edge rests in each mode, from the top of the screen. */
export type PanelRests = Record<ChatMode, number>;

/** Released faster than this, in points a second, only the direction counts. */
export const PANEL_SNAP_VELOCITY = 800;
/** Else the finger is taken to go on for so many seconds. */
export const PANEL_PROJECT_S = 0.12;
/** Past a rest the panel follows only this share of the way. */
export const PANEL_OVERDRAG = 0.25;

export const nextModeOnTap = (mode: ChatMode): ChatMode => (mode === 'peek' ? 'half' : 'peek');

export const nextModeOnDrag = (_mode: ChatMode, direction: 'up' | 'down'): ChatMode =>
  direction === 'up' ? 'half' : 'peek';

export function panelDragTop(startTop: number, translationY: number, { peek, half }: PanelRests): number {
  'worklet';
  const top = startTop + translationY;
  if (top < half) return half - (half - top) * PANEL_OVERDRAG;
  if (top > peek) return peek + (top - peek) * PANEL_OVERDRAG;
  return top;
}

export function panelModeAfterDrag(top: number, velocityY: number, { peek, half }: PanelRests): ChatMode {
  'worklet';
  if (Math.abs(velocityY) > PANEL_SNAP_VELOCITY) return velocityY < 0 ? 'half' : 'peek';
  const projected = top + velocityY * PANEL_PROJECT_S;
  return Math.abs(half - projected) < Math.abs(peek - projected) ? 'half' : 'peek';
}

/** 0 at the lower rest, 1 at the upper one. */
export function panelScrimOpacity(top: number, { peek, half }: PanelRests): number {
  'worklet';
  const span = peek - half;
  if (span <= 0) return top <= half ? 1 : 0;
  return Math.min(1, Math.max(0, (peek - top) / span));
}
