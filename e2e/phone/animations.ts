// Simulates the native part of `react-native-worklets`, the library that runs animations. The app runs in the React
// Native runtime, and its animations run in a second JavaScript runtime, the UI runtime. Values can't be shared between
// the two runtimes. The library therefore calls this module to create a reference to a value, and the other runtime
// creates its own copy from the reference. Functions marked as "worklet" are transferred as source code.
import { performance } from 'node:perf_hooks';
import { createContext, runInContext } from 'node:vm';

// biome-ignore lint/suspicious/noExplicitAny: the library can define any global variable
type Runtime = Record<string, any>;
/** Creates the value of a reference for one of the runtimes. */
type CreateValue = (runtime: Runtime) => unknown;
/** References to the values of an object's fields. */
type RefByField = Record<string, object>;

const rnRuntime: Runtime = globalThis;
const uiRuntime: Runtime = runInContext('globalThis', createContext());

// ---- References to values

const createValueByRef = new WeakMap<object, CreateValue>();

function createRef(createValue: CreateValue, ref: object = { __serializableRef: true }) {
  createValueByRef.set(ref, createValue);
  return ref;
}

function readRef(ref: object | undefined, runtime: Runtime) {
  if (!ref) return;
  const createValue = createValueByRef.get(ref);
  if (!createValue) throw new Error('This cannot go to another thread');
  return createValue(runtime);
}

const readList = (refs: object[], runtime: Runtime) => runtime.Array.from(refs, (ref: object) => readRef(ref, runtime));

function readFields(fields: RefByField, runtime: Runtime) {
  const copy = new runtime.Object();
  for (const [name, ref] of Object.entries(fields)) copy[name] = readRef(ref, runtime);
  return copy;
}

/** Creates the value only once in each runtime. */
function createCachedRef(createValue: CreateValue) {
  const valueByRuntime = new Map<Runtime, unknown>();
  return createRef((runtime) => {
    if (!valueByRuntime.has(runtime)) valueByRuntime.set(runtime, createValue(runtime));
    return valueByRuntime.get(runtime);
  });
}

const createValueRef = (value?: unknown) => createRef(() => value);
const createObjectRef = (fields: RefByField) => createRef((runtime) => readFields(fields, runtime));
const createWorkletRef = (fields: RefByField) =>
  createCachedRef((runtime) => runtime.__valueUnpacker(readFields(fields, runtime)));

/**
 * Creates a reference to an ordinary function, which exists only in the React Native runtime. The UI runtime gets a
 * placeholder that it can't call. It can only pass the placeholder to `scheduleOnRN`.
 */
function createFunctionRef(run: unknown, name?: string) {
  const createValue: CreateValue = (runtime) =>
    runtime === rnRuntime ? run : createRef(createValue, runtime.__remoteFunctionUnpacker(name));
  return createRef(createValue);
}

const refFactories = {
  createSerializableUndefined: createValueRef,
  createSerializableNull: () => createValueRef(null),
  createSerializableBoolean: createValueRef,
  createSerializableNumber: createValueRef,
  createSerializableBigInt: createValueRef,
  createSerializableString: createValueRef,
  createSerializableHostObject: createValueRef,
  createSerializableRegExp: (source: string, flags: string) =>
    createRef((runtime) => new runtime.RegExp(source, flags)),
  createSerializableArray: (refs: object[]) => createRef((runtime) => readList(refs, runtime)),
  createSerializableSet: (refs: object[]) => createRef((runtime) => new runtime.Set(readList(refs, runtime))),
  createSerializableObject: createObjectRef,
  createSerializableInitializer: createWorkletRef,
  createSerializableWorklet: createWorkletRef,
  createSerializableNonWorkletFunction: createFunctionRef,
};

// ---- Calls between the runtimes

function runOnUiRuntime(workletRef: object) {
  const resultRef = (readRef(workletRef, uiRuntime) as () => object | undefined)();
  uiRuntime.__callMicrotasks();
  return readRef(resultRef, rnRuntime);
}

export const workletsModuleProxy = {
  ...refFactories,
  createSerializableLEGACY: (fields: RefByField) =>
    '__workletHash' in fields || '__init' in fields ? createWorkletRef(fields) : createObjectRef(fields),
  // Creates a value that animations change. It is stored in the UI runtime.
  createShareable: (_runtimeId: number, initial: object, _isSynchronous: boolean, decorator: object) =>
    createCachedRef((runtime) =>
      runtime.__shareableHostUnpacker(readRef(initial, runtime), readRef(decorator, runtime)),
    ),
  getStaticFeatureFlag: () => false,
  setDynamicFeatureFlag() {},
  loadUnpackers(...sources: string[]) {
    // Each source is followed by its file path and its source map, which are not needed.
    for (let i = 0; i < sources.length; i += 3) uiRuntime.eval(`(${sources[i]})()`);
  },
  runOnUISync: runOnUiRuntime,
  runOnRuntimeSyncWithId: (_runtimeId: number, workletRef: object) => runOnUiRuntime(workletRef),
  scheduleOnRuntimeWithId: (_runtimeId: number, workletRef: object) =>
    void setTimeout(() => runOnUiRuntime(workletRef)),
  scheduleOnUI: (workletListRef: object) =>
    void setTimeout(() => {
      for (const runWorklet of readRef(workletListRef, uiRuntime) as (() => void)[]) runWorklet();
      uiRuntime.__callMicrotasks();
    }),
  scheduleOnRN: (functionRef: object, argumentsRef = createValueRef([])) =>
    void setTimeout(() =>
      (readRef(functionRef, rnRuntime) as (...args: unknown[]) => void)(
        ...(readRef(argumentsRef, rnRuntime) as unknown[]),
      ),
    ),
};

const now = () => performance.now();

Object.assign(uiRuntime, {
  ...Object.fromEntries(Object.entries(refFactories).map(([name, createRef]) => [`_${name}`, createRef])),
  global: uiRuntime,
  performance: { now },
  __workletsModuleProxy: workletsModuleProxy,
  __DEV__: false,
  __RUNTIME_KIND: 2,
  _WORKLET: true,
  _toString: String,
  _getAnimationTimestamp: now,
  _updateProps() {},
  _maybeFlushUIUpdatesQueue() {},
  __nativeRequestAnimationFrame: (draw: (time: number) => void) => void setTimeout(() => draw(now()), 16),
  _scheduleTimeoutCallback: (ms: number, id: number) => void setTimeout(() => uiRuntime.__runTimeoutCallback(id), ms),
});
