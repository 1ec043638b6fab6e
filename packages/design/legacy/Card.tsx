import { StyleSheet, TouchableOpacity, type TouchableOpacityProps, View, type ViewProps } from 'react-native';
import { colors } from './theme/colors';
import { borderRadius, shadows, spacing } from './theme/layout';

type CardStyleProps = { variant?: 'light' | 'dark'; padding?: keyof typeof spacing; shadow?: keyof typeof shadows };

const getCardStyle = ({ variant = 'light', padding = 4, shadow = 'base' }: CardStyleProps) => [
  styles.card,
  { backgroundColor: colors.card[variant], padding: spacing[padding] },
  shadows[shadow],
];

export const Card = ({ variant, padding, shadow, style, ...viewProps }: ViewProps & CardStyleProps) => (
  <View {...viewProps} style={[getCardStyle({ variant, padding, shadow }), style]} />
);

export const PressableCard = ({
  variant,
  padding,
  shadow,
  style,
  ...touchableProps
}: TouchableOpacityProps & CardStyleProps) => (
  <TouchableOpacity
    {...touchableProps}
    activeOpacity={0.8}
    style={[getCardStyle({ variant, padding, shadow }), style]}
  />
);

const styles = StyleSheet.create({ card: { borderRadius: borderRadius.lg, overflow: 'hidden' } });
