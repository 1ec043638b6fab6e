import { randomUUID } from 'node:crypto';
import { request } from 'node:http';
import { performance } from 'node:perf_hooks';
import { threads } from './animations.ts';
import { awaitsWindow } from './screen.ts';

type Functions = Record<string, unknown>;

/** A module of the phone: what it is not asked to know, it does in silence. */
function obliging(known: Functions, answer: (name: string) => unknown): Functions {
  return new Proxy(known, {
    get(module, name) {
      if (typeof name === 'symbol' || name in module || name === 'then' || name === 'toJSON') {
        return Reflect.get(module, name);
      }
      module[name] = answer(name);
      return module[name];
    },
  });
}

// ---- The phone itself, as React Native asks for it

const WINDOW = { width: 1080, height: 2400, scale: 3, fontScale: 1, densityDpi: 480 };
const constants = (values: object, more: Functions = {}) => ({ getConstants: () => values, ...more });
const stored = new Map<string, string>();
const no = (answer: (value: boolean) => void) => answer(false);
/** What the screen reader was given to say. */
export const announced: string[] = [];

const CORE: Record<string, Functions> = {
  PlatformConstants: constants({ reactNativeVersion: {}, Version: 35, Release: '15', Model: 'Test', uiMode: 'normal' }),
  DeviceInfo: constants({ Dimensions: { windowPhysicalPixels: WINDOW, screenPhysicalPixels: WINDOW } }),
  SourceCode: constants({ scriptURL: 'file:///app.js' }),
  StatusBarManager: constants({ HEIGHT: 24 }),
  I18nManager: constants({ isRTL: false, doLeftAndRightSwapInRTL: true }),
  AppState: constants({ initialAppState: 'active' }),
  Appearance: { getColorScheme: () => 'light' },
  NativeMicrotasksCxx: { queueMicrotask },
  NativePerformanceCxx: { now: () => performance.now() },
  AccessibilityInfo: {
    announceForAccessibility: (text: string) => void announced.push(text),
    isReduceMotionEnabled: no,
    isTouchExplorationEnabled: no,
    isAccessibilityServiceEnabled: no,
    isHighTextContrastEnabled: no,
    isInvertColorsEnabled: no,
    isGrayscaleEnabled: no,
  },
  IntentAndroid: { getInitialURL: async () => null },
  WorkletsModule: { installTurboModule: () => Object.assign(globalThis, { __workletsModuleProxy: threads }) },
  ReanimatedModule: { installTurboModule: () => true },
  // Whoever sees the clock chooses 7:05.
  RNCTimePicker: {
    open: async () =>
      awaitsWindow()
        ? { action: 'dismissedAction' }
        : { action: 'timeSetAction', timestamp: +new Date(2000, 0, 1, 7, 5) },
  },
  PlatformLocalStorage: {
    multiGet: (keys: string[], done: (error: null, pairs: unknown[]) => void) =>
      done(
        null,
        keys.map((key) => [key, stored.get(key) ?? null]),
      ),
    multiSet: (pairs: [string, string][], done: (error: null) => void) => {
      for (const [key, value] of pairs) stored.set(key, value);
      done(null);
    },
    multiRemove: (keys: string[], done: (error: null) => void) => {
      for (const key of keys) stored.delete(key);
      done(null);
    },
    getAllKeys: (done: (error: null, keys: string[]) => void) => done(null, [...stored.keys()]),
  },
};

/** Packages that this application does without. */
const ABSENT = /^(EXDev|Expo|NativeUnimodule)/;
const core = new Map<string, Functions>();

export function coreModule(name: string): Functions | null {
  if (ABSENT.test(name)) return null;
  const module = core.get(name) ?? obliging(CORE[name] ?? constants({}), () => () => undefined);
  core.set(name, module);
  return module;
}

// ---- What Expo's packages bring

class Emitter {
  private listeners = new Map<string, Set<(news?: unknown) => void>>();
  addListener(name: string, listener: (news?: unknown) => void) {
    const listeners = this.listeners.get(name) ?? new Set();
    this.listeners.set(name, listeners.add(listener));
    return { remove: () => listeners.delete(listener) };
  }
  emit(name: string, news?: unknown) {
    for (const listener of [...(this.listeners.get(name) ?? [])]) listener(news);
  }
  removeAllListeners(name: string) {
    this.listeners.delete(name);
  }
  listenerCount = (name: string) => this.listeners.get(name)?.size ?? 0;
  release() {}
}

class NativeResponse extends Emitter {
  _rawHeaders: string[][] = [];
  status = 0;
  statusText = '';
  url = '';
  redirected = false;
  bodyUsed = false;
  received = Promise.resolve(new Uint8Array());
  text = async () => new TextDecoder().decode(await this.received);
  arrayBuffer = async () => (await this.received).buffer;
  startStreaming = () => this.received;
}

/** What breaks off counts as whole, also when nothing has come. */
async function readBody(reply: AsyncIterable<Uint8Array>) {
  const bytes: number[] = [];
  try {
    for await (const piece of reply) for (const byte of piece) bytes.push(byte);
  } catch {}
  return new Uint8Array(bytes);
}

type Init = { method: string; headers: [string, string][] };

class NativeRequest extends Emitter {
  #response: NativeResponse;
  #cancel = () => {};
  constructor(response: NativeResponse) {
    super();
    this.#response = response;
  }
  cancel = () => this.#cancel();
  start(url: string, { method, headers }: Init, body: Uint8Array | null) {
    return new Promise((resolve, reject) => {
      const sent = request(url, { method, headers: Object.fromEntries(headers) }, (reply) => {
        const { statusCode: status, statusMessage: statusText, headers } = reply;
        const _rawHeaders = Object.entries(headers).map(([name, value]) => [name, String(value)]);
        resolve(Object.assign(this.#response, { _rawHeaders, status, statusText, url, received: readBody(reply) }));
      });
      this.#cancel = () => sent.destroy();
      sent.on('error', reject).end(body);
    });
  }
}

const FILM_S = 2;
/** Films and music that are not released go on. */
export const playing = new Set<object>();

/** Plays every film in two seconds. */
class Player extends Emitter {
  status = 'loading';
  playing = false;
  currentTime = 0;
  duration = 0;
  isLoaded = true;
  #clock = setInterval(() => this.#tick(), 250);
  constructor() {
    super();
    this.replace();
  }
  get currentStatus() {
    return { isLoaded: true, playing: this.playing, currentTime: this.currentTime, duration: this.duration };
  }
  replace() {
    setTimeout(() => {
      this.duration = FILM_S;
      this.status = 'readyToPlay';
      const [availableVideoTracks, availableAudioTracks] = [[], []];
      this.emit('sourceLoad', { duration: FILM_S, availableVideoTracks, availableAudioTracks });
      this.emit('statusChange', { status: this.status });
    }, 50);
  }
  #tick() {
    if (!this.playing || this.status === 'loading') return;
    this.currentTime += 0.25;
    this.emit('timeUpdate', { currentTime: this.currentTime });
    this.emit('playbackStatusUpdate', this.currentStatus);
    if (this.currentTime < FILM_S) return;
    this.pause();
    this.emit('playToEnd');
  }
  #set(isPlaying: boolean) {
    if (this.playing === isPlaying) return;
    this.playing = isPlaying;
    if (isPlaying) playing.add(this);
    else playing.delete(this);
    this.emit('playingChange', { isPlaying });
  }
  play = () => this.#set(true);
  pause = () => this.#set(false);
  seekTo = async (place: number) => {
    this.currentTime = place;
  };
  remove = () => this.release();
  release() {
    clearInterval(this.#clock);
    this.pause();
  }
}

const secrets = new Map<string, string>();
type SecretName = [key: string, options: { keychainService?: string }];
const placeOf = (...[key, { keychainService }]: SecretName) => `${keychainService}-${key}`;
type Reminder = { identifier: string; content: unknown; trigger: { timestamp: number } };
export const reminders = new Map<string, Reminder>();
const granted = { granted: true, status: 'granted', canAskAgain: true };
const allow = async () => granted;

const EXPO: Record<string, Functions> = {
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
    getValueWithKeyAsync: async (...of: SecretName) => secrets.get(placeOf(...of)) ?? null,
    setValueWithKeyAsync: async (value: string, ...of: SecretName) => void secrets.set(placeOf(...of), value),
    deleteValueWithKeyAsync: async (...of: SecretName) => void secrets.delete(placeOf(...of)),
  },
  ExpoVideo: { VideoPlayer: Player },
  ExpoAudio: { AudioPlayer: Player },
  ExpoNotificationPermissionsModule: { getPermissionsAsync: allow, requestPermissionsAsync: allow },
  ExpoNotificationPresenter: { getPresentedNotificationsAsync: async () => [] },
  ExpoNotificationScheduler: {
    getAllScheduledNotificationsAsync: async () => [...reminders.values()],
    scheduleNotificationAsync: async (identifier: string, content: unknown, trigger: Reminder['trigger']) => {
      reminders.set(identifier, { identifier, content, trigger });
      return identifier;
    },
    cancelScheduledNotificationAsync: async (identifier: string) => void reminders.delete(identifier),
  },
};

const NOT_INSTALLED = /^(ExpoUpdates|ExpoGo|ExpoObserve|ExpoAppMetrics|ExpoRouterNativeLinkPreview|ExpoDev.*)$/;
const modules = new Map<string, Functions>();

const answerOfExpo = (name: string) => {
  if (/^[A-Z]/.test(name)) return class extends Emitter {};
  return name.endsWith('Async') ? async () => undefined : () => undefined;
};

function expoModule(name: string): Functions | undefined {
  if (NOT_INSTALLED.test(name)) return;
  const module = modules.get(name) ?? obliging(Object.assign(new Emitter(), EXPO[name]), answerOfExpo);
  modules.set(name, module);
  return module;
}

export const expo = {
  EventEmitter: Emitter,
  NativeModule: Emitter,
  SharedObject: Emitter,
  SharedRef: Emitter,
  uuidv4: randomUUID,
  getViewConfig: () => ({ validAttributes: {}, directEventTypes: {} }),
  installOnUIRuntime() {},
  modules: new Proxy({}, { get: (_, name) => (typeof name === 'string' ? expoModule(name) : undefined) }),
};

/** Where animated views are drawn: here nobody sees them. */
export const animatedViews = () =>
  obliging({ registerEventHandler: () => 1, getSettledUpdates: () => [] }, () => () => undefined);
