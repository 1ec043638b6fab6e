import { largeText, type TypeVariant, textScale, textSizeLevel, type, variantScale } from '../tokens';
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

/** How high a line of text is drawn at a font scale. */
export const lineHeight = (variant: TypeVariant, fontScale: number) =>
  type[variant].lineHeight * Math.min(fontScale, textScale[variantScale[variant]]);
