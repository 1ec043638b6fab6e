// Runs the application's Android code on a phone that Node pretends to be. `phone.ts` starts it and tells it what to do.
import { request } from 'node:http';
import { performance } from 'node:perf_hooks';
import { runInThisContext } from 'node:vm';
import { becomePoor } from './engine.ts';
import { animatedViews, announced, coreModule, expo, playing, reminders } from './modules.ts';
import { countViews, drawing, readFieldNames, readScreen, tap, type } from './screen.ts';

type Task = { run: ((late: boolean) => unknown) | null };

const read = (address: string) =>
  new Promise<string>((resolve, reject) =>
    request(address, async (reply) => {
      reply.setEncoding('utf8');
      resolve((await reply.toArray()).join(''));
    })
      .on('error', reject)
      .end(),
  );

/** Libraries look whether views of the former architecture are there. */
const OLD_VIEWS = /^\[ReactNative Architecture\]/;

/** What went wrong, in the application's own words. */
const troubles: string[] = [];
process.on('uncaughtException', (error) => troubles.push(String(error.stack)));
process.on('unhandledRejection', (error) => troubles.push(String((error as Error)?.stack ?? error)));

const callable: Record<string, () => { runApplication: (name: string, parameters: object) => void }> = {};
const now = () => performance.now();

async function start(address: string) {
  const code = await read(address);
  becomePoor();
  Object.assign(globalThis, {
    global: globalThis,
    RN$Bridgeless: true,
    RN$registerCallableModule: (name: string, module: (typeof callable)[string]) => {
      callable[name] = module;
    },
    __turboModuleProxy: coreModule,
    nativeModuleProxy: new Proxy({}, { get: (_, name) => (typeof name === 'string' ? coreModule(name) : undefined) }),
    __nativeComponentRegistry__hasComponent: (name: string) => !name.startsWith('RNSentry'),
    __reanimatedModuleProxy: animatedViews(),
    expo,
    nativeFabricUIManager: drawing,
    performance: { now },
    nativePerformanceNow: now,
    nativeLoggingHook: (message: string, level: number) =>
      level > 2 && !OLD_VIEWS.test(message) && troubles.push(message),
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
  callable.AppRegistry?.().runApplication('main', { rootTag: 1, initialProps: {}, fabric: true });
}

const commands = {
  start,
  tap,
  type,
  readScreen,
  readFieldNames,
  countViews,
  countPlaying: () => playing.size,
  readAnnounced: () => announced,
  readReminders: () => [...reminders.values()],
  readTroubles: () => troubles,
};
export type Commands = typeof commands;

process.on('message', async ({ name, input }: { name: keyof Commands; input: never[] }) => {
  const command = commands[name] as (...input: never[]) => unknown;
  process.send?.({ answer: await command(...input) });
});
// Also after a flow that has failed.
process.on('disconnect', () => process.exit());
