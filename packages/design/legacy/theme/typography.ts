export const fontFamily = {
  regular: 'Manrope_400Regular',
  medium: 'Manrope_500Medium',
  semiBold: 'Manrope_600SemiBold',
  bold: 'Manrope_700Bold',
};

export const fontSize = {
  '2xs': 10,
  xs: 12,
  sm: 14,
  base: 16,
  lg: 18,
  xl: 20,
  '2xl': 24,
  '3xl': 30,
  '4xl': 36,
  '5xl': 48,
};

export const lineHeight = { xs: 16, sm: 20, base: 24, lg: 28, xl: 28, '2xl': 30, '3xl': 36, '4xl': 40, '5xl': 48 };

const createTextStyle = (weight: keyof typeof fontFamily, size: keyof typeof fontSize) => ({
  fontFamily: fontFamily[weight],
  fontSize: fontSize[size],
});

export const typography = {
  xxl: createTextStyle('bold', '2xl'),
  xl: createTextStyle('bold', 'lg'),
  lBold: createTextStyle('bold', 'base'),
  l: createTextStyle('regular', 'base'),
  mBold: createTextStyle('bold', 'sm'),
  m: createTextStyle('regular', 'sm'),
  sBold: createTextStyle('bold', 'xs'),
  s: createTextStyle('regular', 'xs'),
  xs: createTextStyle('regular', '2xs'),
  p: createTextStyle('regular', 'xs'),
};

export type TextStyleName = keyof typeof typography;
