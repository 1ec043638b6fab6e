// Runs the Android version of the app in Node, with simulated native modules. `phone.ts` starts this script in a child
// process and sends it commands.
import { request } from 'node:http';
import { performance } from 'node:perf_hooks';
import { runInThisContext } from 'node:vm';
import { expoGlobal, reminders } from './expoModules.ts';
import { removeFeaturesMissingInHermes } from './hermes.ts';
import { playing } from './mediaPlayer.ts';
import { announcements, createReanimatedModule, getReactNativeModule } from './reactNativeModules.ts';
import { countViews, fabricUIManager, readFieldNames, readScreen, tap, type } from './screen.ts';

const fetchText = (url: string) =>
  new Promise<string>((resolve, reject) =>
    request(url, async (response) => {
      response.setEncoding('utf8');
      resolve((await response.toArray()).join(''));
    })
      .on('error', reject)
      .end(),
  );

/** Log messages that are not errors. They appear when a library checks for the old React Native architecture. */
const OLD_ARCHITECTURE_MESSAGE_PATTERN = /^\[ReactNative Architecture\]/;

/** Unhandled errors in the app, and errors that the app has logged. */
const appErrors: string[] = [];
process.on('uncaughtException', (error) => appErrors.push(String(error.stack)));
process.on('unhandledRejection', (error) => appErrors.push(String((error as Error)?.stack ?? error)));

const callableModules: Record<string, () => { runApplication: (name: string, parameters: object) => void }> = {};
const getNowMs = () => performance.now();

/** A task of React's scheduler. `run` can return another function, which continues the task. */
type SchedulerTask = { run: ((didTimeout: boolean) => unknown) | null };

/** Simulates the native scheduler that runs React's tasks. It never interrupts a task. */
const runtimeScheduler = {
  unstable_ImmediatePriority: 1,
  unstable_UserBlockingPriority: 2,
  unstable_NormalPriority: 3,
  unstable_LowPriority: 4,
  unstable_IdlePriority: 5,
  unstable_getCurrentPriorityLevel: () => 3,
  unstable_now: getNowMs,
  unstable_shouldYield: () => false,
  unstable_requestPaint() {},
  unstable_scheduleCallback: (_priority: number, run: SchedulerTask['run']) => {
    const task: SchedulerTask = { run };
    setTimeout(() => {
      while (typeof task.run === 'function') task.run = task.run(false) as SchedulerTask['run'];
    });
    return task;
  },
  unstable_cancelCallback: (task: SchedulerTask) => {
    task.run = null;
  },
};

/** The global variables that React Native expects from its native code. */
const nativeGlobals = {
  global: globalThis,
  RN$Bridgeless: true,
  RN$registerCallableModule: (name: string, module: (typeof callableModules)[string]) => {
    callableModules[name] = module;
  },
  __turboModuleProxy: getReactNativeModule,
  nativeModuleProxy: new Proxy(
    {},
    { get: (_, name) => (typeof name === 'string' ? getReactNativeModule(name) : undefined) },
  ),
  __nativeComponentRegistry__hasComponent: (name: string) => !name.startsWith('RNSentry'),
  __reanimatedModuleProxy: createReanimatedModule(),
  expo: expoGlobal,
  nativeFabricUIManager: fabricUIManager,
  performance: { now: getNowMs },
  nativePerformanceNow: getNowMs,
  nativeLoggingHook: (message: string, level: number) =>
    level > 2 && !OLD_ARCHITECTURE_MESSAGE_PATTERN.test(message) && appErrors.push(message),
  requestAnimationFrame: (draw: (time: number) => void) => setTimeout(() => draw(getNowMs()), 16),
  cancelAnimationFrame: clearTimeout,
  nativeRuntimeScheduler: runtimeScheduler,
};

async function startApp(bundleUrl: string) {
  const bundleCode = await fetchText(bundleUrl);
  removeFeaturesMissingInHermes();
  Object.assign(globalThis, nativeGlobals);
  runInThisContext(bundleCode, { filename: 'app.js' });
  callableModules.AppRegistry?.().runApplication('main', { rootTag: 1, initialProps: {}, fabric: true });
}

const phoneCommands = {
  start: startApp,
  tap,
  type,
  readScreen,
  readFieldNames,
  countViews,
  countPlayingMedia: () => playing.size,
  readAnnouncements: () => announcements,
  readReminders: () => [...reminders.values()],
  readErrors: () => appErrors,
};
export type PhoneCommands = typeof phoneCommands;

process.on(
  'message',
  async ({ name: commandName, input: commandArguments }: { name: keyof PhoneCommands; input: never[] }) => {
    const command = phoneCommands[commandName] as (...input: never[]) => unknown;
    process.send?.({ answer: await command(...commandArguments) });
  },
);
// A test that fails does not call `close`, so the process ends itself when the test process disconnects.
process.on('disconnect', () => process.exit());
