import { type LayoutChangeEvent, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue } from 'react-native-reanimated';
import { featherOpacity } from '../model/presentation';
import type { FeatherAreaProps, FeatherRowProps } from './featherProps';

/** An area whose rows fade away towards its top. On a phone each row does so itself. */
export const FeatherArea = ({ fade, ...rest }: FeatherAreaProps) => <View {...rest} />;

/** Fades frame by frame, without being drawn again. */
export function FeatherRow({ edge, fade, by, children }: FeatherRowProps) {
  // A row that was not measured yet is wholly there.
  const place = useSharedValue(Number.MAX_VALUE);
  const measure = ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
    place.value = layout.y + (by === 'middle' ? layout.height / 2 : 0);
  };
  const faded = useAnimatedStyle(() => ({ opacity: featherOpacity(place.value - edge.value, fade) }), [fade]);
  return (
    <Animated.View onLayout={measure} style={faded}>
      {children}
    </Animated.View>
  );
}
