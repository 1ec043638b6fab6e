import { useEffect, useEffectEvent } from 'react';
import type { PagerVideoProps } from './types';

/** Calls `onBuffering` when the current video starts or stops waiting for data, but not for preloaded videos. */
export function useBufferingEvents({ index, current, onBuffering }: PagerVideoProps, isWaitingForData: boolean) {
  const isBuffering = current && isWaitingForData;
  const reportBuffering = useEffectEvent((buffering: boolean) => onBuffering?.({ index, buffering }));
  useEffect(() => reportBuffering(isBuffering), [isBuffering]);
}
