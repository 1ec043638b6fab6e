import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { color, space } from '../tokens';
import { Text } from './Text';

type Props = {
  /** Progress from 0 to `total`. */
  value: number;
  total: number;
  /** Shown above the bar, and read by the screen reader. */
  label?: string;
  size?: 'regular' | 'thin';
  tone?: 'action' | 'success';
  /** The background behind the bar. On `brandSoft`, the unfilled part of the bar is white. */
  on?: 'page' | 'brandSoft';
  style?: StyleProp<ViewStyle>;
};

const HEIGHT = { regular: 10, thin: 6 };

export function ProgressBar({ value, total, label, size = 'regular', tone = 'action', on = 'page', style }: Props) {
  const share = total > 0 ? Math.min(Math.max(value / total, 0), 1) : 0;
  const bar = { height: HEIGHT[size], borderRadius: HEIGHT[size] / 2 };
  return (
    <View
      accessible
      role="progressbar"
      aria-label={label}
      aria-valuemin={0}
      aria-valuemax={total}
      aria-valuenow={value}
      style={[styles.block, style]}
    >
      {label ? (
        <Text variant="label" tone="secondary">
          {label}
        </Text>
      ) : null}
      <View style={[styles.track, on === 'brandSoft' && styles.trackOnBrand, bar]}>
        <View
          style={[
            bar,
            {
              width: `${share * 100}%`,
              backgroundColor: tone === 'success' ? color.success.fg : color.action.bg,
            },
          ]}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  block: { gap: space.xxs },
  track: { overflow: 'hidden', backgroundColor: color.surface.sunken },
  trackOnBrand: { backgroundColor: color.surface.page },
});
