import { Children, isValidElement, type ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { color, radius, space } from '../tokens';

type Props = {
  /** Its rows. What is not shown leaves no gap and no line. */
  children?: ReactNode;
  style?: StyleProp<ViewStyle>;
};

/** Rows in one rounded card, with a line between them. */
export function Group({ children, style }: Props) {
  const rows = Children.toArray(children).filter(isValidElement);
  if (rows.length === 0) return null;
  return (
    <View style={[styles.card, style]}>
      {rows.map((row, index) => (
        <View key={row.key}>
          {index > 0 && <View style={styles.line} />}
          {row}
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { paddingHorizontal: space.xs, borderRadius: radius.lg, backgroundColor: color.surface.subtle },
  line: {
    height: 2 * StyleSheet.hairlineWidth,
    marginHorizontal: space.xs,
    backgroundColor: color.border.subtle,
  },
});
