import { useFocusEffect } from 'expo-router';
import { useCallback, useState } from 'react';
import type { PlanOverlay } from './model/types';

/** The overlay of a plan's screen; it is gone when she comes back from another screen. */
export function useOverlay() {
  const [overlay, setOverlay] = useState<PlanOverlay>(null);
  useFocusEffect(useCallback(() => () => setOverlay(null), []));
  return [overlay, setOverlay] as const;
}
