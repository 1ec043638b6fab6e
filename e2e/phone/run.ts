// Runs the Android version of the app in Node, with simulated native modules. `phone.ts` starts this script in a child
// process and sends it commands.
import { request } from 'node:http';
import { performance } from 'node:perf_hooks';
import { runInThisContext } from 'node:vm';
import { removeFeaturesMissingInHermes } from './hermes.ts';
import { announcements, createReanimatedModule, expo, getReactNativeModule, playing, reminders } from './modules.ts';
import { countViews, fabricUIManager, readFieldNames, readScreen, tap, type } from './screen.ts';

/** A task of React's scheduler. Its function can return another function, which continues the task. */
type Task = { run: ((didTimeout: boolean) => unknown) | null };

const fetchText = (url: string) =>
  new Promise<string>((resolve, reject) =>
    request(url, async (response) => {
      response.setEncoding('utf8');
      resolve((await response.toArray()).join(''));
    })
      .on('error', reject)
      .end(),
  );

/** Messages that are no errors. They are logged when a library looks for views of the old React Native architecture. */
const OLD_ARCHITECTURE_MESSAGE = /^\[ReactNative Architecture\]/;

/** Unhandled errors of the app, and the errors that it has logged. */
const errors: string[] = [];
process.on('uncaughtException', (error) => errors.push(String(error.stack)));
process.on('unhandledRejection', (error) => errors.push(String((error as Error)?.stack ?? error)));

const callableModules: Record<string, () => { runApplication: (name: string, parameters: object) => void }> = {};
const now = () => performance.now();

async function start(bundleUrl: string) {
  const code = await fetchText(bundleUrl);
  removeFeaturesMissingInHermes();
  Object.assign(globalThis, {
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
    expo,
    nativeFabricUIManager: fabricUIManager,
    performance: { now },
    nativePerformanceNow: now,
    nativeLoggingHook: (message: string, level: number) =>
      level > 2 && !OLD_ARCHITECTURE_MESSAGE.test(message) && errors.push(message),
    requestAnimationFrame: (draw: (time: number) => void) => setTimeout(() => draw(now()), 16),
    cancelAnimationFrame: clearTimeout,
    nativeRuntimeScheduler: {
      unstable_ImmediatePriority: 1,
      unstable_UserBlockingPriority: 2,
      unstable_NormalPriority: 3,
      unstable_LowPriority: 4,
      unstable_IdlePriority: 5,
      unstable_getCurrentPriorityLevel: () => 3,
      unstable_now: now,
      unstable_shouldYield: () => false,
      unstable_requestPaint() {},
      unstable_scheduleCallback: (_priority: number, run: Task['run']) => {
        const task: Task = { run };
        setTimeout(() => {
          while (typeof task.run === 'function') task.run = task.run(false) as Task['run'];
        });
        return task;
      },
      unstable_cancelCallback: (task: Task) => {
        task.run = null;
      },
    },
  });
  runInThisContext(code, { filename: 'app.js' });
  callableModules.AppRegistry?.().runApplication('main', { rootTag: 1, initialProps: {}, fabric: true });
}

const commands = {
  start,
  tap,
  type,
  readScreen,
  readFieldNames,
  countViews,
  countPlayingMedia: () => playing.size,
  readAnnouncements: () => announcements,
  readReminders: () => [...reminders.values()],
  readErrors: () => errors,
};
export type Commands = typeof commands;

process.on('message', async ({ name, input }: { name: keyof Commands; input: never[] }) => {
  const command = commands[name] as (...input: never[]) => unknown;
  process.send?.({ answer: await command(...input) });
});
// This also ends the process after a failed test, which does not call `close`.
process.on('disconnect', () => process.exit());
