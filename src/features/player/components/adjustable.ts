import type { KeyboardEvent } from 'react';
import type { ViewProps } from 'react-native';

type Direction = 'up' | 'down';

const KEYS: Partial<Record<string, Direction>> = {
  ArrowRight: 'up',
  ArrowUp: 'up',
  ArrowLeft: 'down',
  ArrowDown: 'down',
};

/** What a slider needs to be moved by a screen reader on the phone, and by the arrow keys in the browser. */
export function adjustable(
  onStep: (direction: Direction) => void,
): ViewProps & { onKeyDown(event: KeyboardEvent): void } {
  return {
    role: 'slider',
    accessible: true,
    tabIndex: 0,
    accessibilityActions: [{ name: 'increment' }, { name: 'decrement' }],
    onAccessibilityAction: ({ nativeEvent }) => onStep(nativeEvent.actionName === 'increment' ? 'up' : 'down'),
    onKeyDown: (event) => {
      const direction = KEYS[event.key];
      if (!direction) return;
      event.preventDefault();
      onStep(direction);
    },
  };
}
