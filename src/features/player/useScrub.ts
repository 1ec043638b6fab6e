import { useRef, useState } from 'react';
import type { VisibilityEvent } from './model/controlsVisibility';
import type { PlayerLayout } from './model/layout';
import { type ScrubSession, scrubTarget } from './model/scrub';
import type { ScrubEvent } from './pager/types';
import { useTrainingStore } from './useTrainingStore';

type Player = {
  layout: PlayerLayout | null;
  controlsVisible: boolean;
  dispatch: (event: VisibilityEvent) => void;
  seek: (index: number, seconds: number, duration: number) => void;
};

/** The gesture zone over the scrub line. */
export const SCRUB_ZONE = 'segment';

export function useScrub({ layout, controlsVisible, dispatch, seek }: Player) {
  const scrub = useRef<ScrubSession | null>(null);
  /** Seconds under the finger, or null. */
  const [preview, setPreview] = useState<number | null>(null);

  function start(index: number): ScrubSession | null {
    const { session, progress } = useTrainingStore.getState();
    const isCurrent = index === session?.currentExerciseIndex && index === progress?.index;
    if (!isCurrent || progress.duration <= 0 || !layout) return null;
    dispatch({ type: 'scrubStart' });
    const { position: from, duration } = progress;
    return { index, follow: controlsVisible, from, duration, track: layout.controls.scrubTrack };
  }

  function onScrub({ index, zone, phase, x, startX }: ScrubEvent) {
    if (zone !== SCRUB_ZONE) return;
    if (phase === 'start') scrub.current = start(index);
    const session = scrub.current;
    if (!session) return;

    const target = scrubTarget(session, x, startX);
    const isCurrent = index === session.index && index === useTrainingStore.getState().session?.currentExerciseIndex;
    if (phase !== 'end' && isCurrent) {
      setPreview(target);
      return;
    }
    scrub.current = null;
    setPreview(null);
    dispatch({ type: 'scrubEnd' });
    if (isCurrent) seek(index, target, session.duration);
  }

  return { preview, onScrub };
}
