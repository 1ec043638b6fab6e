import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { color, elevation, radius, size } from '../tokens';
import type { IconComponent } from './icons';
import { Pressable } from './Pressable';

type Props = {
  icon: IconComponent;
  /** What the screen reader says, since the button shows no words. */
  label: string;
  onPress?: () => void;
  /** `onPhoto`: a white disc for buttons over photos. `dark`: a light icon for the dark panels of the live room. */
  tone?: 'plain' | 'onPhoto' | 'dark';
  style?: StyleProp<ViewStyle>;
  testID?: string;
};

export function IconButton({ icon: Icon, label, onPress, tone = 'plain', style, testID }: Props) {
  return (
    <Pressable
      role="button"
      aria-label={label}
      onPress={onPress}
      style={({ pressed }) => [styles.disc, tone === 'onPhoto' && styles.onPhoto, pressed && styles.pressed, style]}
      testID={testID}
    >
      <Icon size={size.icon} color={tone === 'dark' ? color.live.icon : color.icon.primary} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  disc: {
    width: size.touchMin,
    height: size.touchMin,
    borderRadius: radius.pill,
    alignItems: 'center',
    justifyContent: 'center',
  },
  onPhoto: { backgroundColor: color.surface.onPhoto, ...elevation.card },
  pressed: { opacity: 0.6 },
});
