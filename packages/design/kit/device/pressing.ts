import type { PressableProps } from 'react-native';

/** What the pressable of this platform needs besides its own properties. */
export const pressing = (delay: number | undefined, _props: PressableProps): PressableProps => ({
  unstable_pressDelay: delay,
});
