import { color, fontFamily } from '@melvoras/design/tokens';

/** Colours of everything that is shown on top of a video. */
export const onVideo = color.video;

/** Colour of the area around a video. */
export const PLAYER_BACKGROUND_COLOR = '#000000';

/** Width of the outline of text on top of a video. It is 0, because the shadow already makes the text readable. */
export const TEXT_OUTLINE = 0;

/** Without the padding, the edges of the slanted letters would be cut off. */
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

/** While the video is muted, the mute button stays visible with this opacity when the other controls are hidden. */
export const HIDDEN_MUTED_OPACITY = 0.5;
