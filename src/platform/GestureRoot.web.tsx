/** Gestures need no root in the browser, and without it their library loads with the first screen that has any. */
export { View as GestureRoot } from 'react-native';
