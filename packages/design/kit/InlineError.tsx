import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { color, size, space } from '../tokens';
import { CircleAlertIcon } from './icons';
import { Text } from './Text';

type Props = {
  children: string;
  style?: StyleProp<ViewStyle>;
};

/** What is wrong, under the field or group it is about; read out loud when it appears. */
export function InlineError({ children, style }: Props) {
  return (
    <View role="alert" aria-live="polite" style={[styles.row, style]}>
      <View style={styles.icon}>
        <CircleAlertIcon size={size.iconSmall} color={color.danger.fg} />
      </View>
      <Text variant="callout" tone="danger" style={styles.text}>
        {children}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-start', gap: space.xs },
  icon: { marginTop: 1 },
  text: { flex: 1 },
});
