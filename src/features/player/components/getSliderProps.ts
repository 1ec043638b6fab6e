import type { KeyboardEvent } from 'react';
import type { ViewProps } from 'react-native';

type Direction = 'up' | 'down';

const DIRECTION_BY_KEY: Partial<Record<string, Direction>> = {
  ArrowRight: 'up',
  ArrowUp: 'up',
  ArrowLeft: 'down',
  ArrowDown: 'down',
};

/** Makes a view a slider for screen readers on the phone, and for the arrow keys in the browser. */
export function getSliderProps(
  onStep: (direction: Direction) => void,
): ViewProps & { onKeyDown(event: KeyboardEvent): void } {
  return {
    role: 'slider',
    accessible: true,
    tabIndex: 0,
    accessibilityActions: [{ name: 'increment' }, { name: 'decrement' }],
    onAccessibilityAction: ({ nativeEvent }) => onStep(nativeEvent.actionName === 'increment' ? 'up' : 'down'),
    onKeyDown: (event) => {
      const direction = DIRECTION_BY_KEY[event.key];
      if (!direction) return;
      event.preventDefault();
      onStep(direction);
    },
  };
}
