import { type ReactNode, useMemo } from 'react';
import { SafeAreaInsetsContext, useSafeAreaInsets } from 'react-native-safe-area-context';
import { useLiveBarRoom } from '@/features/challenge/useLiveBarRoom';

/** The tabs begin below the bar of a running live, or it would hide their titles and filters for an hour. */
export function BelowLiveBar({ children }: { children: ReactNode }) {
  const insets = useSafeAreaInsets();
  const { height } = useLiveBarRoom();
  const below = useMemo(() => ({ ...insets, top: insets.top + height }), [insets, height]);
  return <SafeAreaInsetsContext value={below}>{children}</SafeAreaInsetsContext>;
}
