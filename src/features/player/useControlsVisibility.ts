import { useCallback, useEffect, useRef, useState } from 'react';
import { onKeyOrMouse } from '@/platform/keyOrMouse';
import { CONTROLS_HIDE_MS, initialVisibility, nextVisibility, type VisibilityEvent } from './model/controlsVisibility';
import { type Playback, useTrainingStore } from './useTrainingStore';

/** If the part changes within this time after a skip, the skip was the cause. */
export const SKIP_PAGE_CHANGE_MS = 1500;

type Player = { playback: Playback; pageIndex: number | undefined; screenReader: boolean };

/** Decides when the player's controls are visible. They hide after a few seconds while a video plays. */
export function useControlsVisibility({ playback, pageIndex, screenReader }: Player) {
  const [state, setState] = useState(() => initialVisibility(screenReader));
  const previous = useRef({ playback, pageIndex });
  const skippedAt = useRef(Number.NEGATIVE_INFINITY);

  const dispatch = useCallback((event: VisibilityEvent) => {
    const currentPlayback = useTrainingStore.getState().playback;
    setState((current) => nextVisibility(current, event, currentPlayback));
  }, []);

  /** Call this just before a skip opens another part. The controls then stay visible. */
  const markSkipPageChange = useCallback(() => {
    skippedAt.current = performance.now();
  }, []);

  useEffect(() => {
    if (playback !== previous.current.playback) dispatch({ type: 'playback' });
    previous.current.playback = playback;
  }, [playback, dispatch]);

  useEffect(() => dispatch({ type: 'screenReader', enabled: screenReader }), [screenReader, dispatch]);

  useEffect(() => {
    const previousIndex = previous.current.pageIndex;
    previous.current.pageIndex = pageIndex;
    if (pageIndex === previousIndex || pageIndex === undefined || previousIndex === undefined) return;
    dispatch({ type: 'page', bySkip: performance.now() - skippedAt.current < SKIP_PAGE_CHANGE_MS });
    skippedAt.current = Number.NEGATIVE_INFINITY;
  }, [pageIndex, dispatch]);

  // Hidden controls can't receive the focus. Any key or mouse movement shows them again, for users without a
  // touchscreen.
  useEffect(() => onKeyOrMouse(() => dispatch({ type: 'button' })), [dispatch]);

  const { running, id } = state.countdown;
  useEffect(() => {
    if (!running) return;
    const timer = setTimeout(() => dispatch({ type: 'timeout', id }), CONTROLS_HIDE_MS);
    return () => clearTimeout(timer);
  }, [running, id, dispatch]);

  return { visible: state.visible, dispatch, markSkipPageChange };
}
