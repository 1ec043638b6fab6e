import { hideKeyboard } from '@melvoras/design/kit/device/keyboard';
import { Pressable, StyleSheet } from 'react-native';

type Props = { active: boolean; onTap: () => void };

/** Over the player, whose own page would keep the taps: they show and hide the controls. */
export const TouchShield = ({ active, onTap }: Props) => (
  <Pressable
    accessible={false}
    aria-hidden
    tabIndex={-1}
    onPress={() => {
      hideKeyboard();
      onTap();
    }}
    style={[StyleSheet.absoluteFill, !active && styles.open]}
  />
);

const styles = StyleSheet.create({ open: { pointerEvents: 'none' } });
