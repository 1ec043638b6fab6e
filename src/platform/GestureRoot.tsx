/** Gestures only work in components inside this view. */
export { GestureHandlerRootView as GestureRoot } from 'react-native-gesture-handler';
