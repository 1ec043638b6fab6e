import type { KeyboardEvent } from 'react';

/** For what answers to a touch that no key can make. */
export const onEnter = (run: () => void) => ({
  tabIndex: 0 as const,
  onKeyDown({ key }: KeyboardEvent) {
    if (key === 'Enter') run();
  },
});
