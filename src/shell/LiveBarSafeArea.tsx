import { type ReactNode, useMemo } from 'react';
import { SafeAreaInsetsContext, useSafeAreaInsets } from 'react-native-safe-area-context';
import { useLiveBarRoom } from '@/features/challenge/useLiveBarRoom';

/** Moves the content of the tabs below the bar of a running live training, so that their titles stay visible. */
export function LiveBarSafeArea({ children }: { children: ReactNode }) {
  const insets = useSafeAreaInsets();
  const { height } = useLiveBarRoom();
  const insetsWithBar = useMemo(() => ({ ...insets, top: insets.top + height }), [insets, height]);
  return <SafeAreaInsetsContext value={insetsWithBar}>{children}</SafeAreaInsetsContext>;
}
