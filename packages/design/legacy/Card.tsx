import { StyleSheet, TouchableOpacity, type TouchableOpacityProps, View, type ViewProps } from 'react-native';
import { colors } from './theme/colors';
import { borderRadius, shadows, spacing } from './theme/layout';

type Look = { variant?: 'light' | 'dark'; padding?: keyof typeof spacing; shadow?: keyof typeof shadows };

const boxOf = ({ variant = 'light', padding = 4, shadow = 'base' }: Look) => [
  styles.card,
  { backgroundColor: colors.card[variant], padding: spacing[padding] },
  shadows[shadow],
];

export const Card = ({ variant, padding, shadow, style, ...rest }: ViewProps & Look) => (
  <View {...rest} style={[boxOf({ variant, padding, shadow }), style]} />
);

export const PressableCard = ({ variant, padding, shadow, style, ...rest }: TouchableOpacityProps & Look) => (
  <TouchableOpacity {...rest} activeOpacity={0.8} style={[boxOf({ variant, padding, shadow }), style]} />
);

const styles = StyleSheet.create({ card: { borderRadius: borderRadius.lg, overflow: 'hidden' } });
