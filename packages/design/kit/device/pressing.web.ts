import type { KeyboardEvent } from 'react';
import type { GestureResponderEvent, PressableProps } from 'react-native';

/** A tap shorter than the press delay shows its pressed state for this long, as it does on a phone. */
const SHOWN_MS = 100;

/** Roles that people toggle with the space bar; react-native-web knows that of buttons alone. */
const spaceRoles = ['checkbox', 'radio', 'switch', 'tab'];

export function pressing(delay: number | undefined, { role, disabled, onPress }: PressableProps): PressableProps {
  const onKeyDown = (event: KeyboardEvent) => {
    if (event.key !== ' ' || event.target !== event.currentTarget) return;
    event.preventDefault();
    if (!event.repeat && !disabled) onPress?.(event as unknown as GestureResponderEvent);
  };
  const props = {
    delayPressIn: delay,
    delayPressOut: SHOWN_MS,
    ...(role && spaceRoles.includes(role) ? { onKeyDown } : {}),
  };
  return props as PressableProps;
}
