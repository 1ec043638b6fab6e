import { useSyncExternalStore } from 'react';
import { type StyleProp, StyleSheet, type TextStyle } from 'react-native';
import { onDeviceChange } from './settings';

export const useFontScale = (): number => useSyncExternalStore(onDeviceChange, () => globalThis.device?.fontScale ?? 1);

/** A text style as a phone would draw it at a font scale of `factor`. */
export function enlarged(style: StyleProp<TextStyle>, factor: number): StyleProp<TextStyle> {
  if (factor === 1) return style;
  const { fontSize, lineHeight, letterSpacing } = StyleSheet.flatten(style) ?? {};
  return [
    style,
    fontSize !== undefined && { fontSize: fontSize * factor },
    lineHeight !== undefined && { lineHeight: lineHeight * factor },
    letterSpacing !== undefined && { letterSpacing: letterSpacing * factor },
  ];
}
