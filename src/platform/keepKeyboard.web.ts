import type { ViewProps } from 'react-native';

const stay = (event: Event) => event.preventDefault();

/** For what is touched while she types: in the browser a touch would take the focus from the field, and the keyboard with it. */
export const keepKeyboard = { onMouseDown: stay } as unknown as ViewProps;
