export const space = {
  none: 0,
  xxs: 4,
  xs: 8,
  sm: 12,
  md: 16,
  lg: 24,
  xl: 32,
  xxl: 48,
  /** The side margin of every screen. */
  gutter: 24,
} as const;

export const size = {
  /** The smallest side of anything that can be touched. */
  touchMin: 44,
  /** The smallest gap between two of them. */
  touchGap: 8,
  button: 56,
  field: 56,
  codeCell: 60,
  icon: 24,
  iconSmall: 20,
} as const;

export const radius = {
  sm: 8,
  md: 12,
  lg: 16,
  xl: 28,
  /** Larger than any control, so its ends are round. */
  pill: 999,
} as const;

export const motion = {
  /** In milliseconds. */
  duration: { fast: 150, base: 220, slow: 400 },
  /** The control points x1, y1, x2, y2 of a cubic Bézier curve. */
  easing: { standard: [0.2, 0, 0, 1], exit: [0.4, 0, 1, 1] },
  /** The size of a card, tile or button while it is pressed. */
  pressScale: 0.98,
} as const;

const INK = '#0E1C56';

const ink = <Alpha extends number>(alpha: Alpha) => `rgba(14,28,86,${alpha})` as const;

const shadow = (height: number, shadowOpacity: number, shadowRadius: number, elevation: number) => ({
  shadowColor: INK,
  shadowOffset: { width: 0, height },
  shadowOpacity,
  shadowRadius,
  elevation,
});

/** Shadows, tinted with the ink colour. */
export const elevation = {
  none: shadow(0, 0, 0, 0),
  card: shadow(4, 0.1, 12, 3),
  raised: shadow(10, 0.16, 24, 8),
};

/** The alpha under the first line of white text on a photo: readable even where the photo is white. */
const TEXT_ALPHA = 0.72;

/** Ink veils over content and photos. */
export const scrim = {
  ink: INK,
  /** Behind sheets and dialogs. */
  modal: ink(0.45),
  textAlpha: TEXT_ALPHA,
  /** The gradient under white text on a photo, from top to bottom. */
  photo: [ink(0), ink(TEXT_ALPHA), ink(0.82)],
  /** How far above the text that gradient begins. */
  fade: 96,
  /** The gradient behind the status bar over a photo, from top to bottom. */
  statusBar: [ink(0.38), ink(0)],
} as const;
