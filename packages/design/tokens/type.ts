/** The typeface, one font name per weight; no text sets a weight beside it. */
export const fontFamily = {
  regular: 'Manrope_400Regular',
  medium: 'Manrope_500Medium',
  semiBold: 'Manrope_600SemiBold',
  bold: 'Manrope_700Bold',
  extraBold: 'Manrope_800ExtraBold',
} as const;

export type TypeStyle = { fontFamily: string; fontSize: number; lineHeight: number; letterSpacing?: number };

export const type = {
  display: { fontFamily: fontFamily.extraBold, fontSize: 30, lineHeight: 34, letterSpacing: -0.8 },
  title1: { fontFamily: fontFamily.extraBold, fontSize: 26, lineHeight: 31, letterSpacing: -0.5 },
  title2: { fontFamily: fontFamily.bold, fontSize: 20, lineHeight: 26, letterSpacing: -0.3 },
  quote: { fontFamily: fontFamily.medium, fontSize: 18, lineHeight: 26 },
  headline: { fontFamily: fontFamily.semiBold, fontSize: 17, lineHeight: 24 },
  body: { fontFamily: fontFamily.regular, fontSize: 17, lineHeight: 25 },
  button: { fontFamily: fontFamily.semiBold, fontSize: 17, lineHeight: 22 },
  callout: { fontFamily: fontFamily.regular, fontSize: 15, lineHeight: 21 },
  label: { fontFamily: fontFamily.medium, fontSize: 15, lineHeight: 20 },
  eyebrow: { fontFamily: fontFamily.semiBold, fontSize: 15, lineHeight: 20, letterSpacing: 0.4 },
  footnote: { fontFamily: fontFamily.regular, fontSize: 13, lineHeight: 18 },
} as const satisfies Record<string, TypeStyle>;

export type TypeVariant = keyof typeof type;

/** How far a text may grow with the font size of the phone, by its role. */
export const textScale = {
  content: 2,
  subtitle: 1.8,
  title: 1.5,
  onPhoto: 1.5,
  /** Pills, badges, chips, chart labels, counters. */
  chrome: 1.3,
  /** Compact controls: the tab bar, the player. */
  control: 1.2,
  /** Marks of a fixed size, such as initials. */
  fixed: 1,
} as const;

export type ScaleRole = keyof typeof textScale;

/** The role of a text that names none. */
export const variantScale: Record<TypeVariant, ScaleRole> = {
  display: 'title',
  title1: 'title',
  title2: 'subtitle',
  quote: 'subtitle',
  headline: 'content',
  body: 'content',
  button: 'content',
  callout: 'content',
  label: 'content',
  eyebrow: 'content',
  footnote: 'content',
};

/** From `stack` on, what stood side by side stands one under the other; from `huge` on, tiles take the full width. */
export const largeText = { stack: 1.3, huge: 1.5 } as const;

/** The average width of a letter, in parts of the font size. */
export const EM_PER_LETTER = 0.56;

export function textSizeLevel(fontScale: number): 'default' | 'stack' | 'huge' {
  if (fontScale >= largeText.huge) return 'huge';
  return fontScale >= largeText.stack ? 'stack' : 'default';
}

type LineLimit = {
  numberOfLines?: number;
  role: ScaleRole;
  fontScale: number;
  /** The text shrinks to fit, or is cut anywhere but at its end. */
  shrinks?: boolean;
};

/** The line limit of a text: large letters get twice the lines, so that a title is not cut for being readable. */
export function textLines({ numberOfLines, role, fontScale, shrinks = false }: LineLimit): number | undefined {
  const grows = role === 'content' || role === 'subtitle' || role === 'title';
  return numberOfLines && grows && !shrinks && fontScale >= largeText.stack ? numberOfLines * 2 : numberOfLines;
}

type Word = { letters: number; fontSize: number; fontScale: number; width: number; role?: ScaleRole };

/** Whether a word of so many letters should fit on one line of this width. */
export function longestWordFits({ letters, fontSize, fontScale, width, role = 'content' }: Word): boolean {
  return letters * EM_PER_LETTER * fontSize * Math.min(fontScale, textScale[role]) <= width;
}
