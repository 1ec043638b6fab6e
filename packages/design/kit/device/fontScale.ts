import { useSyncExternalStore } from 'react';
import { Dimensions, type StyleProp, type TextStyle } from 'react-native';

function subscribe(listener: () => void) {
  const subscription = Dimensions.addEventListener('change', listener);
  return () => subscription.remove();
}

/** How much larger than usual she wants her text. Renders again only when that changes, not with each turn of the phone. */
export const useFontScale = (): number => useSyncExternalStore(subscribe, () => Dimensions.get('window').fontScale);

/** The phone enlarges text by itself; only the browser needs this. */
export const enlarged = (style: StyleProp<TextStyle>, _factor: number): StyleProp<TextStyle> => style;
