import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { color, radius, space } from '../tokens';
import { Text } from './Text';

export type BarDatum = {
  /** Unique in the chart. */
  key: string;
  /** The short text under the column; may be empty. */
  label: string;
  /** A count, 0 or more. */
  value: number;
  /** The column of the present day. */
  current: boolean;
};

type Props = {
  bars: BarDatum[];
  /** What is heard for the whole chart; its columns are silent. */
  accessibilityLabel: string;
  /** The height of the columns. */
  height?: number;
  style?: StyleProp<ViewStyle>;
};

/** More columns than this stand close together and carry no numbers. */
const MOST_ROOMY_BARS = 12;
/** A single training stays visible beside a month of many. */
const SMALLEST_SHARE = 0.08;

/** How much of its column a value fills, from 0 to 1. */
export function barShare(value: number, max: number): number {
  return value > 0 && max > 0 ? Math.max(value / max, SMALLEST_SHARE) : 0;
}

export function BarChart({ bars, accessibilityLabel, height = 120, style }: Props) {
  const max = Math.max(0, ...bars.map((bar) => bar.value));
  const dense = bars.length > MOST_ROOMY_BARS;
  return (
    <View accessible role="img" aria-label={accessibilityLabel} style={style}>
      <View aria-hidden style={[styles.chart, dense && styles.denseChart]}>
        {bars.map(({ key, label, value, current }) => (
          <View key={key} style={styles.column}>
            {!dense && (
              // An empty one takes its line too, so that all columns start at the same height.
              <Text variant="footnote" scale="chrome">
                {value > 0 ? value : '\u00A0'}
              </Text>
            )}
            <View style={[styles.track, dense && styles.denseTrack, { height }]}>
              <View
                style={[
                  styles.fill,
                  dense && styles.denseFill,
                  current && styles.currentFill,
                  { height: `${barShare(value, max) * 100}%` },
                ]}
              />
            </View>
            <View style={dense && styles.denseLabel}>
              <Text
                variant="label"
                scale="chrome"
                align="center"
                numberOfLines={1}
                tone={current ? 'link' : 'secondary'}
              >
                {label}
              </Text>
            </View>
          </View>
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  chart: { flexDirection: 'row', justifyContent: 'space-between', gap: space.xxs },
  denseChart: { gap: 2 },
  column: { flex: 1, alignItems: 'center', gap: space.xxs },
  track: {
    width: 28,
    maxWidth: '100%',
    justifyContent: 'flex-end',
    overflow: 'hidden',
    borderRadius: radius.sm,
    backgroundColor: color.surface.sunken,
  },
  denseTrack: { width: '100%', borderRadius: 2 },
  fill: { borderRadius: radius.sm, backgroundColor: color.success.fg },
  denseFill: { borderRadius: 2 },
  currentFill: { backgroundColor: color.success.strong },
  // Wider than its column: a label may reach over its neighbours, which have none.
  denseLabel: { width: 32 },
});
