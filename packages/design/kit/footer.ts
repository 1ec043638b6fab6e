import { Platform } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { space } from '../tokens';

/** The padding under a footer; Android's navigation bar gets a little air above it. */
export function footerInset(bottomInset: number, minimum: number, platform: typeof Platform.OS): number {
  const air = platform === 'android' && bottomInset > 0 ? space.xs : 0;
  return Math.max(bottomInset + air, minimum);
}

export const useFooterInset = (minimum: number): number =>
  footerInset(useSafeAreaInsets().bottom, minimum, Platform.OS);
