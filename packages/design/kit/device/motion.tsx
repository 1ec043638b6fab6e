import type { ViewProps } from 'react-native';
import Animated from 'react-native-reanimated';
import type { Animation } from './animation';

export { useReducedMotion } from 'react-native-reanimated';

type Props = ViewProps & { animation?: Animation | false };

/** A view that moves by itself. */
export const MovingView = ({ animation, style, ...rest }: Props) => (
  <Animated.View {...rest} style={[style, animation]} />
);
