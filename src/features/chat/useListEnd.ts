import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent, ScrollView } from 'react-native';
import { useReduceMotion } from '@/platform/reduceMotion';
import { followsEnd } from './model/following';
import { isNearBottom, type Scroll } from './model/presentation';

type ScrollEvent = NativeSyntheticEvent<NativeScrollEvent>;

/** Keeps a list at its newest message, until she reads further up; then it tells her that there are new ones. */
export function useListEnd(lastId: number, ownCount: number) {
  const glides = !useReduceMotion();
  const list = useRef<ScrollView>(null);
  const [follows, setFollows] = useState(true);
  const [hasNews, setHasNews] = useState(false);
  const place = useRef<Scroll>(null);
  /** The list opens at its end, and glides from then on. */
  const wasFilled = useRef(false);

  const jump = () => list.current?.scrollToEnd({ animated: false });
  const toEnd = () => {
    setFollows(true);
    setHasNews(false);
    list.current?.scrollToEnd({ animated: glides });
  };

  // The browser shows a frame before it tells the size of the list.
  useLayoutEffect(jump, []);

  const before = useRef({ lastId, ownCount });
  const note = useEffectEvent(() => {
    const { current } = before;
    before.current = { lastId, ownCount };
    if (ownCount > current.ownCount) toEnd();
    else if (lastId > current.lastId && !follows) setHasNews(true);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: each change is looked at
  useEffect(() => note(), [lastId, ownCount]);

  return {
    list,
    follows,
    hasNews,
    toEnd,
    onScroll({ nativeEvent: { contentSize, contentOffset, layoutMeasurement } }: ScrollEvent): Scroll {
      // In the browser the event changes with the list.
      const now = {
        contentSize: { height: contentSize.height },
        contentOffset: { y: contentOffset.y },
        layoutMeasurement: { height: layoutMeasurement.height },
      };
      const last = place.current;
      place.current = now;
      setFollows((did) => followsEnd(did, last, now));
      if (isNearBottom(now)) setHasNews(false);
      return now;
    },
    onContentSizeChange() {
      if (follows) list.current?.scrollToEnd({ animated: glides && wasFilled.current });
      wasFilled.current = true;
    },
    /** The frame of the list has another height, as when the keyboard comes. */
    onResize() {
      if (follows) jump();
    },
  };
}
