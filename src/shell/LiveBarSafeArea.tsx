import { type ReactNode, useMemo } from 'react';
import { SafeAreaInsetsContext, useSafeAreaInsets } from 'react-native-safe-area-context';
import { useLiveBarStore } from '@/features/challenge/useLiveBarStore';

/**
 * While a live training is running, a bar at the top of the tabs leads to it. This component moves the content of the
 * tabs below that bar, so that their titles stay visible.
 */
export function LiveBarSafeArea({ children }: { children: ReactNode }) {
  const insets = useSafeAreaInsets();
  const { height } = useLiveBarStore();
  const insetsWithBar = useMemo(() => ({ ...insets, top: insets.top + height }), [insets, height]);
  return <SafeAreaInsetsContext value={insetsWithBar}>{children}</SafeAreaInsetsContext>;
}
