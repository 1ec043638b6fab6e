import { largeText, textSizeLevel } from '../tokens';
import { useFontScale } from './device/fontScale';

/** How large she wants her text, and what follows for the layout. */
export function useTextSize() {
  const fontScale = useFontScale();
  return {
    fontScale,
    level: textSizeLevel(fontScale),
    /** What stood side by side stands one under the other. */
    stacked: fontScale >= largeText.stack,
    /** Tiles take the full width, titles on photos shrink to fit. */
    huge: fontScale >= largeText.huge,
  };
}
