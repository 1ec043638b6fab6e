import { color, fontFamily } from '@melvoras/design/tokens';

/** The look of everything that is drawn over a film. */
export const onVideo = color.video;

/** Around the film. */
export const STAGE_COLOR = '#000000';

/** Outline radius of texts over the film; their shadow carries them. */
export const TEXT_OUTLINE = 0;

/** The slanted letters need room on every side, or their tips are cut. */
export const boldItalic = {
  fontFamily: fontFamily.extraBold,
  transform: [{ skewX: '-10deg' }],
  padding: 8,
  margin: -8,
} as const;

export const textShadow = {
  textShadowColor: onVideo.textShadow,
  textShadowOffset: { width: 0, height: 0 },
  textShadowRadius: 6,
} as const;

export const halo = { boxShadow: `0 0 6px ${onVideo.textShadow}` } as const;
export const pillHalo = { boxShadow: `0 0 1.5px ${onVideo.textShadow}` } as const;
export const solidControlShadow = { boxShadow: `0 1px 6px ${onVideo.control}` } as const;

/** The muted sign stays on the film when the other controls are hidden. */
export const HIDDEN_MUTED_OPACITY = 0.5;
