// Animations run on a thread of their own. Its engine gets the application's functions as text, and copies of all else.
import { performance } from 'node:perf_hooks';
import { createContext, runInContext } from 'node:vm';

// biome-ignore lint/suspicious/noExplicitAny: whatever the application puts there
type Engine = Record<string, any>;
type Unpack = (engine: Engine) => unknown;
type Fields = Record<string, object>;

const main: Engine = globalThis;
const second: Engine = runInContext('globalThis', createContext());

// ---- What goes from one thread to the other is packed

const contents = new WeakMap<object, Unpack>();

function pack(unpack: Unpack, packet: object = { __serializableRef: true }) {
  contents.set(packet, unpack);
  return packet;
}

function unpack(packet: object | undefined, engine: Engine) {
  if (!packet) return;
  const content = contents.get(packet);
  if (!content) throw new Error('This cannot go to another thread');
  return content(engine);
}

const copyList = (list: object[], engine: Engine) => engine.Array.from(list, (one: object) => unpack(one, engine));

function copyFields(fields: Fields, engine: Engine) {
  const copy = new engine.Object();
  for (const [name, packet] of Object.entries(fields)) copy[name] = unpack(packet, engine);
  return copy;
}

/** Each thread has it once. */
function packOne(create: Unpack) {
  const made = new Map<Engine, unknown>();
  return pack((engine) => {
    if (!made.has(engine)) made.set(engine, create(engine));
    return made.get(engine);
  });
}

const packValue = (value?: unknown) => pack(() => value);
const packObject = (fields: Fields) => pack((engine) => copyFields(fields, engine));
const packCode = (fields: Fields) => packOne((engine) => engine.__valueUnpacker(copyFields(fields, engine)));

/** The second thread can only ask the first one to run it. */
function packFunction(run: unknown, name?: string) {
  const content: Unpack = (engine) => (engine === main ? run : pack(content, engine.__remoteFunctionUnpacker(name)));
  return pack(content);
}

const packers = {
  createSerializableUndefined: packValue,
  createSerializableNull: () => packValue(null),
  createSerializableBoolean: packValue,
  createSerializableNumber: packValue,
  createSerializableBigInt: packValue,
  createSerializableString: packValue,
  createSerializableHostObject: packValue,
  createSerializableRegExp: (source: string, flags: string) => pack((engine) => new engine.RegExp(source, flags)),
  createSerializableArray: (list: object[]) => pack((engine) => copyList(list, engine)),
  createSerializableSet: (list: object[]) => pack((engine) => new engine.Set(copyList(list, engine))),
  createSerializableObject: packObject,
  createSerializableInitializer: packCode,
  createSerializableWorklet: packCode,
  createSerializableNonWorkletFunction: packFunction,
};

// ---- The threads ask each other

function run(code: object) {
  const answer = (unpack(code, second) as () => object | undefined)();
  second.__callMicrotasks();
  return unpack(answer, main);
}

export const threads = {
  ...packers,
  createSerializableLEGACY: (fields: Fields) =>
    '__workletHash' in fields || '__init' in fields ? packCode(fields) : packObject(fields),
  // A value that moves lives on the second thread.
  createShareable: (_thread: number, first: object, _now: boolean, decorate: object) =>
    packOne((engine) => engine.__shareableHostUnpacker(unpack(first, engine), unpack(decorate, engine))),
  getStaticFeatureFlag: () => false,
  setDynamicFeatureFlag() {},
  loadUnpackers(...sources: string[]) {
    // After each come its place and its map.
    for (let i = 0; i < sources.length; i += 3) second.eval(`(${sources[i]})()`);
  },
  runOnUISync: run,
  runOnRuntimeSyncWithId: (_thread: number, code: object) => run(code),
  scheduleOnRuntimeWithId: (_thread: number, code: object) => void setTimeout(() => run(code)),
  scheduleOnUI: (list: object) =>
    void setTimeout(() => {
      for (const act of unpack(list, second) as (() => void)[]) act();
      second.__callMicrotasks();
    }),
  scheduleOnRN: (task: object, input = packValue([])) =>
    void setTimeout(() => (unpack(task, main) as (...input: unknown[]) => void)(...(unpack(input, main) as unknown[]))),
};

const now = () => performance.now();

Object.assign(second, {
  ...Object.fromEntries(Object.entries(packers).map(([name, packer]) => [`_${name}`, packer])),
  global: second,
  performance: { now },
  __workletsModuleProxy: threads,
  __DEV__: false,
  __RUNTIME_KIND: 2,
  _WORKLET: true,
  _toString: String,
  _getAnimationTimestamp: now,
  _updateProps() {},
  _maybeFlushUIUpdatesQueue() {},
  __nativeRequestAnimationFrame: (draw: (time: number) => void) => void setTimeout(() => draw(now()), 16),
  _scheduleTimeoutCallback: (ms: number, id: number) => void setTimeout(() => second.__runTimeoutCallback(id), ms),
});
