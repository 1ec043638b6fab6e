import { useFocusEffect } from 'expo-router';
import { useCallback, useState } from 'react';
import type { PlanOverlay } from './model/types';

/** State for the menu, dialog or sheet that is open on a plan's screen. It closes when the user leaves the screen. */
export function usePlanOverlay() {
  const [overlay, setOverlay] = useState<PlanOverlay>(null);
  useFocusEffect(useCallback(() => () => setOverlay(null), []));
  return [overlay, setOverlay] as const;
}
