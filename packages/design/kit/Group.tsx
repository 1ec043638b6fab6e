import { Children, isValidElement, type ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { color, radius, space } from '../tokens';
import { Divided } from './Divided';

type Props = { children?: ReactNode; style?: StyleProp<ViewStyle> };

/** Rows in one rounded card; nothing without a row. */
export const Group = ({ children, style }: Props) =>
  Children.toArray(children).some(isValidElement) && (
    <View style={[styles.card, style]}>
      <Divided inset={space.xs}>{children}</Divided>
    </View>
  );

const styles = StyleSheet.create({
  card: { paddingHorizontal: space.xs, borderRadius: radius.lg, backgroundColor: color.surface.subtle },
});
