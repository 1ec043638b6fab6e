import type { KeyboardEvent } from 'react';
import type { ViewProps } from 'react-native';

type SliderDirection = 'up' | 'down';

const SLIDER_DIRECTION_BY_KEY: Partial<Record<string, SliderDirection>> = {
  ArrowRight: 'up',
  ArrowUp: 'up',
  ArrowLeft: 'down',
  ArrowDown: 'down',
};

/** Returns props that make a view a slider, for screen readers on the phone and for the arrow keys in the browser. */
export function getSliderProps(
  onStep: (direction: SliderDirection) => void,
): ViewProps & { onKeyDown(event: KeyboardEvent): void } {
  return {
    role: 'slider',
    accessible: true,
    tabIndex: 0,
    accessibilityActions: [{ name: 'increment' }, { name: 'decrement' }],
    onAccessibilityAction: ({ nativeEvent }) => onStep(nativeEvent.actionName === 'increment' ? 'up' : 'down'),
    onKeyDown: (event) => {
      const direction = SLIDER_DIRECTION_BY_KEY[event.key];
      if (!direction) return;
      event.preventDefault();
      onStep(direction);
    },
  };
}
