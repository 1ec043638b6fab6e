import type { ViewProps } from 'react-native';

/** For what is touched while she types. On a phone a touch leaves the keyboard alone by itself. */
export const keepKeyboard: ViewProps = {};
