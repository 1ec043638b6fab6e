import { space } from '@melvoras/design/tokens';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

/**
 * What is at the bottom of the screen. `dock`: the floating tab bar from `TabDock`, which covers the end of the list.
 * `native`: the real tab bar, which is below the list. `none`: no tab bar.
 */
export type TabBarMode = 'dock' | 'native' | 'none';

/** Height that a floating tab bar needs above the bottom inset, in points. */
const TAB_DOCK_SPACE = 110;

/** Returns the padding below the last row of a list, in points. It keeps the last row above the tab bar. */
export function listBottomPadding(mode: TabBarMode, platform: 'ios' | 'android', bottomInset: number): number {
  if (mode === 'none') return bottomInset + space.xl;
  const isTabBarFloating = mode === 'dock' || platform === 'ios';
  return isTabBarFloating ? bottomInset + TAB_DOCK_SPACE : space.lg;
}

export const useListBottomPadding = (mode: TabBarMode): number =>
  listBottomPadding(mode, 'android', useSafeAreaInsets().bottom);
