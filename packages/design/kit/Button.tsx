import { type ReactNode, useId } from 'react';
import { ActivityIndicator, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { color, motion, radius, size, space } from '../tokens';
import { Pressable } from './Pressable';
import { Text } from './Text';
import { useTextSize } from './useTextSize';

type Variant = 'primary' | 'secondary' | 'text' | 'onDark' | 'onDarkOutline' | 'danger';

type Props = {
  /** The label, shown and spoken. */
  children: string;
  onPress?: () => void;
  variant?: Variant;
  /** Shows a spinner and takes no presses. */
  loading?: boolean;
  /** The label while loading; by default it stays. */
  loadingLabel?: string;
  disabled?: boolean;
  /** Why the button is disabled: stands under it. */
  disabledHint?: string;
  /** Before the label. */
  icon?: ReactNode;
  /** After the label, not while loading. */
  iconRight?: ReactNode;
  /** By default all but `text` and `danger` take the full width. */
  fullWidth?: boolean;
  /** Of a label that takes several lines. */
  align?: 'left' | 'center';
  style?: StyleProp<ViewStyle>;
  testID?: string;
};

export function Button({
  children,
  onPress,
  variant = 'primary',
  loading = false,
  loadingLabel = children,
  disabled = false,
  disabledHint,
  icon,
  iconRight,
  fullWidth = variant !== 'text' && variant !== 'danger',
  align = 'center',
  style,
  testID,
}: Props) {
  const hintId = useId();
  const { huge } = useTextSize();
  const inactive = disabled || loading;
  const hint = disabled ? disabledHint : undefined;
  const greyed = disabled && variant !== 'text' && variant !== 'danger';
  const foreground = greyed ? color.action.disabledFg : foregrounds[variant];
  const label = loading ? loadingLabel : children;
  return (
    <View style={[fullWidth && styles.full, style]}>
      <Pressable
        role="button"
        aria-label={label}
        aria-busy={loading}
        aria-describedby={hint && hintId}
        accessibilityHint={hint}
        disabled={inactive}
        onPress={onPress}
        testID={testID}
        style={({ pressed }) => [
          styles.body,
          !fullWidth && styles.natural,
          styles[variant],
          greyed && styles.greyed,
          pressed && !inactive && [pressedStyles[variant], styles.pressed],
        ]}
      >
        {loading ? <ActivityIndicator color={foreground} aria-hidden /> : icon}
        {/* So large, a long word may be wider than the button. */}
        <Text
          variant="button"
          color={foreground}
          align={align}
          fit={huge}
          numberOfLines={huge ? 5 : undefined}
          style={styles.label}
        >
          {label}
        </Text>
        {!loading && iconRight}
      </Pressable>
      {hint && (
        <Text id={hintId} aria-hidden variant="callout" tone="secondary" align="center" style={styles.hint}>
          {hint}
        </Text>
      )}
    </View>
  );
}

const foregrounds: Record<Variant, string> = {
  primary: color.action.fg,
  secondary: color.action.subtleFg,
  text: color.text.link,
  onDark: color.celebrateDark.buttonFg,
  onDarkOutline: color.celebrateDark.outline,
  danger: color.danger.fg,
};

const full = { minHeight: size.button, paddingHorizontal: space.lg } as const;
const slim = { minHeight: size.touchMin, paddingHorizontal: space.xs } as const;

const styles = StyleSheet.create({
  full: { alignSelf: 'stretch' },
  natural: { alignSelf: 'center' },
  body: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xs,
    paddingVertical: space.xs,
    borderRadius: radius.lg,
  },
  primary: { ...full, backgroundColor: color.action.bg },
  secondary: { ...full, backgroundColor: color.surface.page, borderWidth: 2, borderColor: color.action.bg },
  text: slim,
  onDark: { ...full, backgroundColor: color.celebrateDark.buttonBg },
  onDarkOutline: { ...full, borderWidth: 2, borderColor: color.celebrateDark.outline },
  danger: slim,
  greyed: { backgroundColor: color.action.disabledBg, borderColor: color.action.disabledBg },
  pressed: { transform: [{ scale: motion.pressScale }] },
  label: { flexShrink: 1 },
  hint: { marginTop: space.xs },
});

const pressedStyles = StyleSheet.create({
  primary: { backgroundColor: color.action.bgPressed },
  secondary: { backgroundColor: color.action.subtleBg },
  text: { opacity: 0.6 },
  onDark: { backgroundColor: color.celebrateDark.buttonBgPressed },
  onDarkOutline: { backgroundColor: color.celebrateDark.outlinePressed },
  danger: { opacity: 0.6 },
});
