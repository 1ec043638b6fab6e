import { space } from '@melvoras/design/tokens';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

/** "dock": a drawn bar floats over the list; "native": the real bar ends it; "none": a screen outside the tabs. */
export type BottomMode = 'dock' | 'native' | 'none';

/** Kept free above the bottom inset for a floating bar. */
const TAB_DOCK_SPACE = 110;

/** The room under the last row of a list, so that no bar hides it. */
export function listBottomPadding(mode: BottomMode, platform: 'ios' | 'android', bottomInset: number): number {
  if (mode === 'none') return bottomInset + space.xl;
  const floats = mode === 'dock' || platform === 'ios';
  return floats ? bottomInset + TAB_DOCK_SPACE : space.lg;
}

export const useListBottomPadding = (mode: BottomMode): number =>
  listBottomPadding(mode, 'android', useSafeAreaInsets().bottom);
