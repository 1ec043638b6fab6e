import { Text as PlatformText, StyleSheet, type TextProps, type TextStyle } from 'react-native';
import { colors } from './theme/colors';
import { fontFamily, type TextStyleName, typography } from './theme/typography';

type LegacyTextProps = TextProps & { variant?: TextStyleName; color?: string; align?: TextStyle['textAlign'] };

export const Text = ({ variant = 'l', color = colors.text.primary, align, style, ...textProps }: LegacyTextProps) => (
  <PlatformText
    {...textProps}
    style={[styles.text, typography[variant], { color }, align && { textAlign: align }, style]}
  />
);

const styles = StyleSheet.create({ text: { fontFamily: fontFamily.regular } });
