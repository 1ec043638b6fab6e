import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { color, space } from '../tokens';
import { Text } from './Text';

type ProgressBarProps = {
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

const BAR_HEIGHT_BY_SIZE = { regular: 10, thin: 6 };

export function ProgressBar({
  value,
  total,
  label,
  size = 'regular',
  tone = 'action',
  on: background = 'page',
  style,
}: ProgressBarProps) {
  const progressFraction = total > 0 ? Math.min(Math.max(value / total, 0), 1) : 0;
  const barShape = { height: BAR_HEIGHT_BY_SIZE[size], borderRadius: BAR_HEIGHT_BY_SIZE[size] / 2 };
  return (
    <View
      accessible
      role="progressbar"
      aria-label={label}
      aria-valuemin={0}
      aria-valuemax={total}
      aria-valuenow={value}
      style={[styles.labelAndBar, style]}
    >
      {label ? (
        <Text variant="label" tone="secondary">
          {label}
        </Text>
      ) : null}
      <View style={[styles.track, background === 'brandSoft' && styles.trackOnBrand, barShape]}>
        <View
          style={[
            barShape,
            {
              width: `${progressFraction * 100}%`,
              backgroundColor: tone === 'success' ? color.success.fg : color.action.bg,
            },
          ]}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  labelAndBar: { gap: space.xxs },
  track: { overflow: 'hidden', backgroundColor: color.surface.sunken },
  trackOnBrand: { backgroundColor: color.surface.page },
});
