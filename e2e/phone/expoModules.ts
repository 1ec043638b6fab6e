// Simulates the native modules of Expo.
import { randomUUID } from 'node:crypto';
import { SimulatedEventEmitter } from './eventEmitter.ts';
import { NativeRequest, NativeResponse } from './expoFetch.ts';
import { SimulatedPlayer } from './mediaPlayer.ts';
import { createModule, type NativeModule } from './nativeModule.ts';

const secureStoreItems = new Map<string, string>();
type SecureStoreArguments = [key: string, options: { keychainService?: string }];
/**
 * Keeps equal keys of different services apart: key "a" in service "s" becomes "s-a". Without a
 * service, the prefix is the text "undefined".
 */
const getSecureStoreKey = (...[key, { keychainService }]: SecureStoreArguments) => `${keychainService}-${key}`;
type ScheduledReminder = { identifier: string; content: unknown; trigger: { timestamp: number } };
/**
 * Keyed by identifier, so scheduling again under the same identifier replaces the earlier
 * reminder.
 */
export const reminders = new Map<string, ScheduledReminder>();
const grantedPermission = { granted: true, status: 'granted', canAskAgain: true };
const grantPermission = async () => grantedPermission;

/**
 * Lists only members with a specific result. `getExpoModule` puts them on an event emitter and has
 * the others created on demand.
 */
const EXPO_MODULES: Record<string, NativeModule> = {
  ExponentConstants: {
    executionEnvironment: 'bare',
    manifest: { name: 'App', slug: 'app', scheme: 'app', version: '1.0' },
  },
  ExpoApplication: { nativeBuildVersion: '1' },
  ExpoFetchModule: { NativeRequest, NativeResponse },
  ExpoFontLoader: { getLoadedFonts: () => [] },
  ExpoLinking: { getLinkingURL: () => null },
  ExpoLocalization: {
    getLocales: () => [{ languageTag: 'pl-PL', languageCode: 'pl' }],
    getCalendars: () => [{ timeZone: 'Europe/Warsaw' }],
  },
  ExpoNetwork: { getNetworkStateAsync: async () => ({ isConnected: true, isInternetReachable: true }) },
  ExpoSecureStore: {
    getValueWithKeyAsync: async (...args: SecureStoreArguments) =>
      secureStoreItems.get(getSecureStoreKey(...args)) ?? null,
    // Here the value comes first, before the key and the options, so the rest parameter still
    // matches `SecureStoreArguments`.
    setValueWithKeyAsync: async (value: string, ...args: SecureStoreArguments) =>
      void secureStoreItems.set(getSecureStoreKey(...args), value),
    deleteValueWithKeyAsync: async (...args: SecureStoreArguments) =>
      void secureStoreItems.delete(getSecureStoreKey(...args)),
  },
  ExpoVideo: { VideoPlayer: SimulatedPlayer },
  ExpoAudio: { AudioPlayer: SimulatedPlayer },
  ExpoNotificationPermissionsModule: { getPermissionsAsync: grantPermission, requestPermissionsAsync: grantPermission },
  ExpoNotificationPresenter: { getPresentedNotificationsAsync: async () => [] },
  ExpoNotificationScheduler: {
    getAllScheduledNotificationsAsync: async () => [...reminders.values()],
    scheduleNotificationAsync: async (identifier: string, content: unknown, trigger: ScheduledReminder['trigger']) => {
      reminders.set(identifier, { identifier, content, trigger });
      return identifier;
    },
    cancelScheduledNotificationAsync: async (identifier: string) => void reminders.delete(identifier),
  },
};

/**
 * The pattern is anchored at both ends: "ExpoGo" matches only as a whole name, while "ExpoDev"
 * also matches with anything after it.
 */
const MISSING_EXPO_MODULE_PATTERN =
  /^(ExpoUpdates|ExpoGo|ExpoObserve|ExpoAppMetrics|ExpoRouterNativeLinkPreview|ExpoDev.*)$/;
const expoModuleByName = new Map<string, NativeModule>();

/**
 * Chooses the kind of member from its name. A capital letter gives a class that can be constructed
 * or extended, the ending "Async" gives a function that returns a promise, and other names give a
 * plain function.
 */
const createExpoMember = (memberName: string) => {
  if (/^[A-Z]/.test(memberName)) return class extends SimulatedEventEmitter {};
  return memberName.endsWith('Async') ? async () => undefined : () => undefined;
};

function getExpoModule(moduleName: string): NativeModule | undefined {
  if (MISSING_EXPO_MODULE_PATTERN.test(moduleName)) return;
  // `Object.assign` ignores undefined, so a module without an entry in `EXPO_MODULES` is a bare
  // emitter. The proxy finds inherited methods such as `addListener` and doesn't replace them.
  const module =
    expoModuleByName.get(moduleName) ??
    createModule(Object.assign(new SimulatedEventEmitter(), EXPO_MODULES[moduleName]), createExpoMember);
  expoModuleByName.set(moduleName, module);
  return module;
}

/**
 * One emitter class serves as the base of all native classes here. Modules are created when their
 * name is first read from `modules`, and symbol keys give undefined.
 */
export const expoGlobal = {
  EventEmitter: SimulatedEventEmitter,
  NativeModule: SimulatedEventEmitter,
  SharedObject: SimulatedEventEmitter,
  SharedRef: SimulatedEventEmitter,
  uuidv4: randomUUID,
  getViewConfig: () => ({ validAttributes: {}, directEventTypes: {} }),
  installOnUIRuntime() {},
  modules: new Proxy({}, { get: (_, name) => (typeof name === 'string' ? getExpoModule(name) : undefined) }),
};
