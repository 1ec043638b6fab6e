import { useFocusEffect } from 'expo-router';
import { useCallback } from 'react';
import { StatusBar, type StatusBarProps } from 'react-native';

const LIGHT_TEXT_STATUS_BAR: StatusBarProps = { barStyle: 'light-content' };
const DARK_TEXT_STATUS_BAR: StatusBarProps = { barStyle: 'dark-content' };
const HIDDEN_STATUS_BAR: StatusBarProps = { barStyle: 'light-content', hidden: true };

/** Applies the props while the screen has the focus. After that, the status bar returns to its previous style. */
function useStatusBarProps(statusBarProps: StatusBarProps, isActive: boolean) {
  useFocusEffect(
    useCallback(() => {
      if (!isActive) return;
      const stackEntry = StatusBar.pushStackEntry(statusBarProps);
      return () => StatusBar.popStackEntry(stackEntry);
    }, [statusBarProps, isActive]),
  );
}

/** Shows light text in the status bar, for screens with a photo or a dark colour at the top. */
export const useLightStatusBar = (isActive = true) => useStatusBarProps(LIGHT_TEXT_STATUS_BAR, isActive);

/** Shows dark text in the status bar, for a light page that opens on top of a screen with light status bar text. */
export const useDarkStatusBar = () => useStatusBarProps(DARK_TEXT_STATUS_BAR, true);

export const useHiddenStatusBar = () => useStatusBarProps(HIDDEN_STATUS_BAR, true);
