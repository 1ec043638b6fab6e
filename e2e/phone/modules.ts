/*
 * Replaces the native side of the app with objects that run in Node. Modules are looked up by
 * name, through `getReactNativeModule` or through `expo.modules`, and are cached, so later lookups
 * see the same members and state. Known members return fixed values or work on collections in
 * memory, and unknown members are created on first read. Expo modules, requests, responses and
 * players build on `Emitter`, through which they report events to the app.
 */
import { randomUUID } from 'node:crypto';
import { request } from 'node:http';
import { performance } from 'node:perf_hooks';
import { workletsModuleProxy } from './animations.ts';
import { isModalOpening } from './screen.ts';

type NativeModule = Record<string, unknown>;

/**
 * Creates a simulated native module. `members` only needs the members whose result matters to a test. All others are
 * created by `createMissingMember` when the app reads them for the first time.
 */
function createModule(members: NativeModule, createMissingMember: (name: string) => unknown): NativeModule {
  return new Proxy(members, {
    get(module, name) {
      // An invented `then` would make `await` treat the module as a promise that never settles,
      // and an invented `toJSON` would make `JSON.stringify` drop it. The `in` check also finds
      // inherited members, so the methods of an `Emitter` stay intact.
      if (typeof name === 'symbol' || name in module || name === 'then' || name === 'toJSON') {
        return Reflect.get(module, name);
      }
      // The new member is stored, so later reads return the same function or class and identity
      // comparisons hold.
      module[name] = createMissingMember(name);
      return module[name];
    },
  });
}

// ---- Native modules of React Native and other libraries

/** In physical pixels. */
const WINDOW_METRICS = { width: 1080, height: 2400, scale: 3, fontScale: 1, densityDpi: 480 };
/**
 * `members` is spread last, so a module can add methods or replace `getConstants`.
 */
const withConstants = (constants: object, members: NativeModule = {}) => ({
  getConstants: () => constants,
  ...members,
});
/**
 * Lives only in memory, so stored items last no longer than the process.
 */
const localStorageItems = new Map<string, string>();
const callWithFalse = (callback: (value: boolean) => void) => callback(false);
/** The texts that the app has announced to users of a screen reader. */
export const announcements: string[] = [];

/**
 * Modules whose results influence the app. The window of 1080 by 2400 pixels at scale 3, for
 * example, gives the app a layout area of 360 by 800.
 */
const REACT_NATIVE_MODULES: Record<string, NativeModule> = {
  PlatformConstants: withConstants({
    reactNativeVersion: {},
    Version: 35,
    Release: '15',
    Model: 'Test',
    uiMode: 'normal',
  }),
  DeviceInfo: withConstants({
    Dimensions: { windowPhysicalPixels: WINDOW_METRICS, screenPhysicalPixels: WINDOW_METRICS },
  }),
  SourceCode: withConstants({ scriptURL: 'file:///app.js' }),
  StatusBarManager: withConstants({ HEIGHT: 24 }),
  I18nManager: withConstants({ isRTL: false, doLeftAndRightSwapInRTL: true }),
  AppState: withConstants({ initialAppState: 'active' }),
  Appearance: { getColorScheme: () => 'light' },
  NativeMicrotasksCxx: { queueMicrotask },
  NativePerformanceCxx: { now: () => performance.now() },
  AccessibilityInfo: {
    // `push` returns the new length, and `void` keeps it from reaching the app.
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
    // The library reads its native part from this global variable, so installing the module means
    // setting it.
    installTurboModule: () => Object.assign(globalThis, { __workletsModuleProxy: workletsModuleProxy }),
  },
  ReanimatedModule: { installTurboModule: () => true },
  // The user always selects 7:05. But a sheet that is still opening would cover the time picker, so the user could not
  // select anything.
  RNCTimePicker: {
    open: async () =>
      isModalOpening()
        ? { action: 'dismissedAction' }
        : { action: 'timeSetAction', timestamp: +new Date(2000, 0, 1, 7, 5) },
  },
  PlatformLocalStorage: {
    // Returns one pair per requested key, in the same order, with null as the value of an unknown
    // key. The callback runs before the method returns.
    multiGet: (keys: string[], done: (error: null, pairs: unknown[]) => void) =>
      done(
        null,
        keys.map((key) => [key, localStorageItems.get(key) ?? null]),
      ),
    multiSet: (pairs: [string, string][], done: (error: null) => void) => {
      for (const [key, value] of pairs) localStorageItems.set(key, value);
      done(null);
    },
    multiRemove: (keys: string[], done: (error: null) => void) => {
      for (const key of keys) localStorageItems.delete(key);
      done(null);
    },
    getAllKeys: (done: (error: null, keys: string[]) => void) => done(null, [...localStorageItems.keys()]),
  },
};

/** Native modules that the app does not contain. Libraries look for them, but also work without them. */
const MISSING_MODULES = /^(EXDev|Expo|NativeUnimodule)/;
const reactNativeModuleByName = new Map<string, NativeModule>();

/**
 * Returns null for names that start with one of the missing prefixes. Another name without an
 * entry still gets a module, with empty constants and methods that return undefined.
 */
export function getReactNativeModule(name: string): NativeModule | null {
  if (MISSING_MODULES.test(name)) return null;
  const module =
    reactNativeModuleByName.get(name) ??
    createModule(REACT_NATIVE_MODULES[name] ?? withConstants({}), () => () => undefined);
  reactNativeModuleByName.set(name, module);
  return module;
}

// ---- Native modules of Expo

class Emitter {
  private listeners = new Map<string, Set<(event?: unknown) => void>>();
  addListener(name: string, listener: (event?: unknown) => void) {
    // `add` returns the set itself, so the next line adds the listener and stores a newly created
    // set in one step.
    const listeners = this.listeners.get(name) ?? new Set();
    this.listeners.set(name, listeners.add(listener));
    return { remove: () => listeners.delete(listener) };
  }
  emit(name: string, event?: unknown) {
    // The loop runs over a copy because a set also visits items added during iteration. A listener
    // added during an event therefore first runs at the next one.
    for (const listener of [...(this.listeners.get(name) ?? [])]) listener(event);
  }
  removeAllListeners(name: string) {
    this.listeners.delete(name);
  }
  listenerCount = (name: string) => this.listeners.get(name)?.size ?? 0;
  release() {}
}

/**
 * Starts out empty and is filled in by `NativeRequest.start`. The methods that read the body share
 * one promise, so they can be called before the body is complete and more than once.
 */
class NativeResponse extends Emitter {
  _rawHeaders: string[][] = [];
  status = 0;
  statusText = '';
  url = '';
  redirected = false;
  bodyUsed = false;
  bodyBytes = Promise.resolve(new Uint8Array());
  text = async () => new TextDecoder().decode(await this.bodyBytes);
  arrayBuffer = async () => (await this.bodyBytes).buffer;
  startStreaming = () => this.bodyBytes;
}

/**
 * Returns the body of a response. If the connection breaks, this is the part that has arrived, which can be empty. The
 * native module for Android reports no error in this case either.
 */
async function readBody(response: AsyncIterable<Uint8Array>) {
  // Collecting single bytes gives the final array a buffer of exactly the body's length, which
  // `arrayBuffer` relies on. The chunks from Node can be views into a larger shared buffer.
  const bytes: number[] = [];
  try {
    for await (const chunk of response) for (const byte of chunk) bytes.push(byte);
  } catch {}
  return new Uint8Array(bytes);
}

type RequestOptions = { method: string; headers: [string, string][] };

class NativeRequest extends Emitter {
  /**
   * The app creates the response and passes it in. `start` fills this same object, so listeners
   * already added to it stay attached.
   */
  #response: NativeResponse;
  /**
   * Does nothing until `start` replaces it, so cancelling a request that hasn't started has no
   * effect.
   */
  #cancel = () => {};
  constructor(response: NativeResponse) {
    super();
    this.#response = response;
  }
  cancel = () => this.#cancel();
  start(url: string, { method, headers }: RequestOptions, body: Uint8Array | null) {
    // Resolves as soon as the headers arrive, while the body is still loading in `bodyBytes`. A
    // failure before that point rejects the promise. A later one can't, and only shortens the
    // body.
    return new Promise((resolve, reject) => {
      const httpRequest = request(url, { method, headers: Object.fromEntries(headers) }, (response) => {
        const { statusCode: status, statusMessage: statusText, headers } = response;
        // Node gives repeated `set-cookie` headers as an array, which `String` joins with commas:
        // ["a=1", "b=2"] becomes "a=1,b=2".
        const _rawHeaders = Object.entries(headers).map(([name, value]) => [name, String(value)]);
        resolve(Object.assign(this.#response, { _rawHeaders, status, statusText, url, bodyBytes: readBody(response) }));
      });
      this.#cancel = () => httpRequest.destroy();
      httpRequest.on('error', reject).end(body);
    });
  }
}

const VIDEO_DURATION_S = 2;
/** The players that are playing now. A player continues until the app pauses or releases it. */
export const playing = new Set<object>();

/** Simulates the players of `expo-video` and `expo-audio`. Every video and every piece of music lasts two seconds. */
class Player extends Emitter {
  status = 'loading';
  playing = false;
  currentTime = 0;
  duration = 0;
  isLoaded = true;
  /**
   * A tick moves the position by 0.25 seconds, so it keeps pace with real time and a full playback
   * takes eight ticks.
   */
  #timer = setInterval(() => this.#tick(), 250);
  constructor() {
    super();
    this.replace();
  }
  get currentStatus() {
    return { isLoaded: true, playing: this.playing, currentTime: this.currentTime, duration: this.duration };
  }
  replace() {
    // The delay gives the app time to add its listeners after constructing the player. Events sent
    // from the constructor would reach nobody.
    setTimeout(() => {
      this.duration = VIDEO_DURATION_S;
      this.status = 'readyToPlay';
      const [availableVideoTracks, availableAudioTracks] = [[], []];
      this.emit('sourceLoad', { duration: VIDEO_DURATION_S, availableVideoTracks, availableAudioTracks });
      this.emit('statusChange', { status: this.status });
    }, 50);
  }
  #tick() {
    if (!this.playing || this.status === 'loading') return;
    this.currentTime += 0.25;
    this.emit('timeUpdate', { currentTime: this.currentTime });
    this.emit('playbackStatusUpdate', this.currentStatus);
    if (this.currentTime < VIDEO_DURATION_S) return;
    // Pausing comes first, so listeners of `playToEnd` see a stopped player and can seek to 0 and
    // play again.
    this.pause();
    this.emit('playToEnd');
  }
  #setPlaying(isPlaying: boolean) {
    // Repeated calls of `play` or `pause` end here, so `playingChange` is sent only for real
    // changes.
    if (this.playing === isPlaying) return;
    this.playing = isPlaying;
    if (isPlaying) playing.add(this);
    else playing.delete(this);
    this.emit('playingChange', { isPlaying });
  }
  play = () => this.#setPlaying(true);
  pause = () => this.#setPlaying(false);
  seekTo = async (seconds: number) => {
    this.currentTime = seconds;
  };
  remove = () => this.release();
  /**
   * Stops the interval and takes the player out of `playing`. A second call has no further effect,
   * because the interval is gone and the player is already paused.
   */
  release() {
    clearInterval(this.#timer);
    this.pause();
  }
}

const secureStoreItems = new Map<string, string>();
type SecureStoreArguments = [key: string, options: { keychainService?: string }];
/**
 * The service is part of the key, so two services can store different values under the same name.
 */
const getSecureStoreKey = (...[key, { keychainService }]: SecureStoreArguments) => `${keychainService}-${key}`;
type Reminder = { identifier: string; content: unknown; trigger: { timestamp: number } };
export const reminders = new Map<string, Reminder>();
const grantedPermission = { granted: true, status: 'granted', canAskAgain: true };
const grantPermission = async () => grantedPermission;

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
    setValueWithKeyAsync: async (value: string, ...args: SecureStoreArguments) =>
      void secureStoreItems.set(getSecureStoreKey(...args), value),
    deleteValueWithKeyAsync: async (...args: SecureStoreArguments) =>
      void secureStoreItems.delete(getSecureStoreKey(...args)),
  },
  ExpoVideo: { VideoPlayer: Player },
  ExpoAudio: { AudioPlayer: Player },
  ExpoNotificationPermissionsModule: { getPermissionsAsync: grantPermission, requestPermissionsAsync: grantPermission },
  ExpoNotificationPresenter: { getPresentedNotificationsAsync: async () => [] },
  ExpoNotificationScheduler: {
    getAllScheduledNotificationsAsync: async () => [...reminders.values()],
    scheduleNotificationAsync: async (identifier: string, content: unknown, trigger: Reminder['trigger']) => {
      // Stores the trigger as received. No timer is started, so a reminder stays in the map until
      // it is replaced or cancelled.
      reminders.set(identifier, { identifier, content, trigger });
      return identifier;
    },
    cancelScheduledNotificationAsync: async (identifier: string) => void reminders.delete(identifier),
  },
};

const MISSING_EXPO_MODULES = /^(ExpoUpdates|ExpoGo|ExpoObserve|ExpoAppMetrics|ExpoRouterNativeLinkPreview|ExpoDev.*)$/;
const expoModuleByName = new Map<string, NativeModule>();

/**
 * Libraries extend or construct members with a capitalized name, so those must be classes. Names
 * ending in "Async" return a promise, because callers may chain `then` on the result.
 */
const createExpoMember = (name: string) => {
  if (/^[A-Z]/.test(name)) return class extends Emitter {};
  return name.endsWith('Async') ? async () => undefined : () => undefined;
};

/**
 * For the listed modules the result is undefined, as if they weren't installed. Other names get a
 * module even without an entry in `EXPO_MODULES`.
 */
function getExpoModule(name: string): NativeModule | undefined {
  if (MISSING_EXPO_MODULES.test(name)) return;
  const module =
    expoModuleByName.get(name) ?? createModule(Object.assign(new Emitter(), EXPO_MODULES[name]), createExpoMember);
  expoModuleByName.set(name, module);
  return module;
}

/**
 * The object that Expo's JavaScript code expects from the native side. Its `modules` proxy creates
 * a module when its name is first read, so the names needn't be known in advance.
 */
export const expo = {
  EventEmitter: Emitter,
  NativeModule: Emitter,
  SharedObject: Emitter,
  SharedRef: Emitter,
  uuidv4: randomUUID,
  getViewConfig: () => ({ validAttributes: {}, directEventTypes: {} }),
  installOnUIRuntime() {},
  modules: new Proxy({}, { get: (_, name) => (typeof name === 'string' ? getExpoModule(name) : undefined) }),
};

/** Simulates the native module of `react-native-reanimated`, which draws the animated views. It draws nothing. */
export const createReanimatedModule = () =>
  createModule({ registerEventHandler: () => 1, getSettledUpdates: () => [] }, () => () => undefined);
