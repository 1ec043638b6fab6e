/** Gestures work only under it. */
export { GestureHandlerRootView as GestureRoot } from 'react-native-gesture-handler';
