import { useSyncExternalStore } from 'react';
import { type HostInstance, Keyboard, TextInput } from 'react-native';

/** Where the keyboard stands: its top edge on the screen, and its height. */
export type KeyboardFrame = { top: number; height: number };

/** The frame of the keyboard while it is shown. */
export function keyboardFrame(): KeyboardFrame | null {
  const metrics = Keyboard.metrics();
  return metrics ? { top: metrics.screenY, height: metrics.height } : null;
}

/** Calls back when the keyboard has been shown, and with null when it has been hidden. */
export function onKeyboard(listener: (frame: KeyboardFrame | null) => void): () => void {
  const subscriptions = [
    Keyboard.addListener('keyboardDidShow', ({ endCoordinates: { screenY, height } }) =>
      listener({ top: screenY, height }),
    ),
    Keyboard.addListener('keyboardDidHide', () => listener(null)),
  ];
  return () => {
    for (const subscription of subscriptions) subscription.remove();
  };
}

/** The height of the keyboard, 0 while it is hidden. */
export const useKeyboardHeight = (): number => useSyncExternalStore(onKeyboard, () => keyboardFrame()?.height ?? 0);

export const hideKeyboard = (): void => Keyboard.dismiss();

/** The text field that takes what she types. */
export const focusedField = (): HostInstance | null => TextInput.State.currentlyFocusedInput();
