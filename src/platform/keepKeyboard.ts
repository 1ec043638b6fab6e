import type { ViewProps } from 'react-native';

/** Props for elements that the user presses while typing. On Android, the keyboard stays open without special props. */
export const keepKeyboard: ViewProps = {};
