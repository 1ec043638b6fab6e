import { useFocusEffect } from 'expo-router';
import { useCallback } from 'react';
import { StatusBar, type StatusBarProps } from 'react-native';

const LIGHT: StatusBarProps = { barStyle: 'light-content' };
const DARK: StatusBarProps = { barStyle: 'dark-content' };
const HIDDEN: StatusBarProps = { barStyle: 'light-content', hidden: true };

/** Applies the style while the screen has the focus. After that, the status bar returns to its previous style. */
function useStatusBarEntry(entry: StatusBarProps, active: boolean) {
  useFocusEffect(
    useCallback(() => {
      if (!active) return;
      const pushed = StatusBar.pushStackEntry(entry);
      return () => StatusBar.popStackEntry(pushed);
    }, [entry, active]),
  );
}

/** Shows light text in the status bar, for screens with a photo or a dark colour at the top. */
export const useLightStatusBar = (active = true) => useStatusBarEntry(LIGHT, active);

/** Shows dark text in the status bar, for a light page that opens over a screen with light text. */
export const useDarkStatusBar = () => useStatusBarEntry(DARK, true);

export const useHiddenStatusBar = () => useStatusBarEntry(HIDDEN, true);
