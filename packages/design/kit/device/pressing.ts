import type { PressableProps, TextProps } from 'react-native';

/** What the pressable of this platform needs besides its own properties. */
export const pressing = (delay: number | undefined, _props: PressableProps): PressableProps => ({
  unstable_pressDelay: delay,
});

/** What the area around a sheet needs to close it. */
export const aroundSheet = (label: string): PressableProps => ({ role: 'button', 'aria-label': label });

/** What a pressable word in a text needs besides its own properties. */
export const inlinePressing = (_onPress: (() => void) | undefined): TextProps => ({});
