import { useEffect, useEffectEvent, useState } from 'react';

const TICK_MS = 100;

/** Seconds of a video that only pretends to play; after its end it begins anew. */
export function usePlayhead(duration: number, playing: boolean, speed: number): number {
  const [playhead, setPlayhead] = useState(0);
  const tick = useEffectEvent(() => {
    const next = playhead + (TICK_MS / 1000) * speed;
    setPlayhead(next >= duration ? 0 : next);
  });
  useEffect(() => {
    if (!playing) return;
    const timer = setInterval(() => tick(), TICK_MS);
    return () => clearInterval(timer);
  }, [playing]);
  return playhead;
}
