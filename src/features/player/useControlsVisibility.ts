import { useCallback, useEffect, useRef, useState } from 'react';
import { onKeyOrMouse } from '@/platform/keyOrMouse';
import { CONTROLS_HIDE_MS, initialVisibility, nextVisibility, type VisibilityEvent } from './model/controlsVisibility';
import { type Playback, useTrainingStore } from './useTrainingStore';

/** A part that changes so soon after a skip was changed by it. */
export const SKIP_PAGE_CHANGE_MS = 1500;

type Player = { playback: Playback; pageIndex: number | undefined; screenReader: boolean };

export function useControlsVisibility({ playback, pageIndex, screenReader }: Player) {
  const [state, setState] = useState(() => initialVisibility(screenReader));
  const former = useRef({ playback, pageIndex });
  const skippedAt = useRef(Number.NEGATIVE_INFINITY);

  const dispatch = useCallback((event: VisibilityEvent) => {
    const playbackNow = useTrainingStore.getState().playback;
    setState((current) => nextVisibility(current, event, playbackNow));
  }, []);

  /** Called just before a skip moves to another part. */
  const markSkipPageChange = useCallback(() => {
    skippedAt.current = performance.now();
  }, []);

  useEffect(() => {
    if (playback !== former.current.playback) dispatch({ type: 'playback' });
    former.current.playback = playback;
  }, [playback, dispatch]);

  useEffect(() => dispatch({ type: 'screenReader', enabled: screenReader }), [screenReader, dispatch]);

  useEffect(() => {
    const before = former.current.pageIndex;
    former.current.pageIndex = pageIndex;
    if (pageIndex === before || pageIndex === undefined || before === undefined) return;
    dispatch({ type: 'page', bySkip: performance.now() - skippedAt.current < SKIP_PAGE_CHANGE_MS });
    skippedAt.current = Number.NEGATIVE_INFINITY;
  }, [pageIndex, dispatch]);

  // Hidden controls take no focus: without a finger nothing else would bring them back.
  useEffect(() => onKeyOrMouse(() => dispatch({ type: 'button' })), [dispatch]);

  const { running, id } = state.countdown;
  useEffect(() => {
    if (!running) return;
    const timer = setTimeout(() => dispatch({ type: 'timeout', id }), CONTROLS_HIDE_MS);
    return () => clearTimeout(timer);
  }, [running, id, dispatch]);

  return { visible: state.visible, dispatch, markSkipPageChange };
}
