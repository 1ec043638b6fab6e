// Simulates the native modules of React Native and of libraries that do not belong to Expo.
import { performance } from 'node:perf_hooks';
import { workletsModuleProxy } from './animations.ts';
import { createModule, type NativeModule } from './nativeModule.ts';
import { isModalOpening } from './screen.ts';

/** Size of the simulated screen, in physical pixels. */
const SCREEN_METRICS_PX = { width: 1080, height: 2400, scale: 3, fontScale: 1, densityDpi: 480 };
const createModuleWithConstants = (constants: object) => ({ getConstants: () => constants });
const localStorageItems = new Map<string, string>();
const callWithFalse = (callback: (value: boolean) => void) => callback(false);
/** The messages that the app has sent to the screen reader. */
export const announcements: string[] = [];

const REACT_NATIVE_MODULES: Record<string, NativeModule> = {
  PlatformConstants: createModuleWithConstants({
    reactNativeVersion: {},
    Version: 35,
    Release: '15',
    Model: 'Test',
    uiMode: 'normal',
  }),
  DeviceInfo: createModuleWithConstants({
    Dimensions: { windowPhysicalPixels: SCREEN_METRICS_PX, screenPhysicalPixels: SCREEN_METRICS_PX },
  }),
  SourceCode: createModuleWithConstants({ scriptURL: 'file:///app.js' }),
  StatusBarManager: createModuleWithConstants({ HEIGHT: 24 }),
  I18nManager: createModuleWithConstants({ isRTL: false, doLeftAndRightSwapInRTL: true }),
  AppState: createModuleWithConstants({ initialAppState: 'active' }),
  Appearance: { getColorScheme: () => 'light' },
  NativeMicrotasksCxx: { queueMicrotask },
  NativePerformanceCxx: { now: () => performance.now() },
  AccessibilityInfo: {
    announceForAccessibility: (text: string) => void announcements.push(text),
    isReduceMotionEnabled: callWithFalse,
    isTouchExplorationEnabled: callWithFalse,
    isAccessibilityServiceEnabled: callWithFalse,
    isHighTextContrastEnabled: callWithFalse,
    isInvertColorsEnabled: callWithFalse,
    isGrayscaleEnabled: callWithFalse,
  },
  IntentAndroid: { getInitialURL: async () => null },
  WorkletsModule: {
    installTurboModule: () => Object.assign(globalThis, { __workletsModuleProxy: workletsModuleProxy }),
  },
  ReanimatedModule: { installTurboModule: () => true },
  // The simulated user always selects 7:05. If a sheet is still opening, it would cover the time picker, so the user
  // cannot select a time.
  RNCTimePicker: {
    open: async () =>
      isModalOpening()
        ? { action: 'dismissedAction' }
        : { action: 'timeSetAction', timestamp: +new Date(2000, 0, 1, 7, 5) },
  },
  PlatformLocalStorage: {
    multiGet: (keys: string[], onDone: (error: null, pairs: unknown[]) => void) =>
      onDone(
        null,
        keys.map((key) => [key, localStorageItems.get(key) ?? null]),
      ),
    multiSet: (keyValuePairs: [string, string][], onDone: (error: null) => void) => {
      for (const [key, value] of keyValuePairs) localStorageItems.set(key, value);
      onDone(null);
    },
    multiRemove: (keys: string[], onDone: (error: null) => void) => {
      for (const key of keys) localStorageItems.delete(key);
      onDone(null);
    },
    getAllKeys: (onDone: (error: null, keys: string[]) => void) => onDone(null, [...localStorageItems.keys()]),
  },
};

/** Native modules that the app does not contain. Some libraries look for them, but also work without them. */
const MISSING_REACT_NATIVE_MODULE_PATTERN = /^(EXDev|Expo|NativeUnimodule)/;
const reactNativeModuleByName = new Map<string, NativeModule>();

export function getReactNativeModule(moduleName: string): NativeModule | null {
  if (MISSING_REACT_NATIVE_MODULE_PATTERN.test(moduleName)) return null;
  const module =
    reactNativeModuleByName.get(moduleName) ??
    createModule(REACT_NATIVE_MODULES[moduleName] ?? createModuleWithConstants({}), () => () => undefined);
  reactNativeModuleByName.set(moduleName, module);
  return module;
}

/** Simulates the native module of `react-native-reanimated`. Unlike the real module, it draws no animated views. */
export const createReanimatedModule = () =>
  createModule({ registerEventHandler: () => 1, getSettledUpdates: () => [] }, () => () => undefined);
