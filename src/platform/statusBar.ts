import { useFocusEffect } from 'expo-router';
import { useCallback } from 'react';
import { StatusBar, type StatusBarProps } from 'react-native';

const LIGHT: StatusBarProps = { barStyle: 'light-content' };
const DARK: StatusBarProps = { barStyle: 'dark-content' };
const HIDDEN: StatusBarProps = { barStyle: 'light-content', hidden: true };

/** An entry lies on the status bar's stack only while the screen is in front, so the one before comes back. */
function useStatusBarEntry(entry: StatusBarProps, active: boolean) {
  useFocusEffect(
    useCallback(() => {
      if (!active) return;
      const pushed = StatusBar.pushStackEntry(entry);
      return () => StatusBar.popStackEntry(pushed);
    }, [entry, active]),
  );
}

/** Light text in the status bar, for screens that begin with a photo or a dark colour. */
export const useLightStatusBar = (active = true) => useStatusBarEntry(LIGHT, active);

/** Dark text again, for a light page over such a screen. */
export const useDarkStatusBar = () => useStatusBarEntry(DARK, true);

export const useHiddenStatusBar = () => useStatusBarEntry(HIDDEN, true);
