// Simulates the native part of `react-native-worklets`, the library that runs animations. The app runs in the React
// Native runtime, and its animations run in a second JavaScript runtime, the UI runtime. Values can't be shared between
// the two runtimes. The library therefore calls this module to create a reference to a value, and the other runtime
// creates its own copy from the reference. Functions marked as "worklet" are transferred as source code.
import { performance } from 'node:perf_hooks';
import { createContext, runInContext } from 'node:vm';

// biome-ignore lint/suspicious/noExplicitAny: the library can define any global variable
type JsRuntime = Record<string, any>;
/** Creates the referenced value in the given runtime. */
type CreateValue = (runtime: JsRuntime) => unknown;
/** References to the field values of an object, by field name. */
type RefByFieldName = Record<string, object>;

const rnRuntime: JsRuntime = globalThis;
const uiRuntime: JsRuntime = runInContext('globalThis', createContext());

// ---- References to values

const createValueByRef = new WeakMap<object, CreateValue>();

function createRef(createValue: CreateValue, ref: object = { __serializableRef: true }) {
  createValueByRef.set(ref, createValue);
  return ref;
}

function readRef(ref: object | undefined, runtime: JsRuntime) {
  if (!ref) return;
  const createValue = createValueByRef.get(ref);
  if (!createValue) throw new Error('This cannot go to another thread');
  return createValue(runtime);
}

const readRefList = (refs: object[], runtime: JsRuntime) =>
  runtime.Array.from(refs, (ref: object) => readRef(ref, runtime));

function readRefFields(refByField: RefByFieldName, runtime: JsRuntime) {
  const objectCopy = new runtime.Object();
  for (const [fieldName, ref] of Object.entries(refByField)) objectCopy[fieldName] = readRef(ref, runtime);
  return objectCopy;
}

/** Creates a reference whose value is created only once in each runtime. */
function createCachedRef(createValue: CreateValue) {
  const valueByRuntime = new Map<JsRuntime, unknown>();
  return createRef((runtime) => {
    if (!valueByRuntime.has(runtime)) valueByRuntime.set(runtime, createValue(runtime));
    return valueByRuntime.get(runtime);
  });
}

const createValueRef = (value?: unknown) => createRef(() => value);
const createObjectRef = (refByField: RefByFieldName) => createRef((runtime) => readRefFields(refByField, runtime));
const createWorkletRef = (refByField: RefByFieldName) =>
  createCachedRef((runtime) => runtime.__valueUnpacker(readRefFields(refByField, runtime)));

/**
 * Creates a reference to an ordinary function, which exists only in the React Native runtime. The UI runtime gets a
 * placeholder that it can't call. It can only pass the placeholder to `scheduleOnRN`.
 */
function createFunctionRef(originalFunction: unknown, functionName?: string) {
  const createValue: CreateValue = (runtime) =>
    runtime === rnRuntime ? originalFunction : createRef(createValue, runtime.__remoteFunctionUnpacker(functionName));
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
  createSerializableArray: (refs: object[]) => createRef((runtime) => readRefList(refs, runtime)),
  createSerializableSet: (refs: object[]) => createRef((runtime) => new runtime.Set(readRefList(refs, runtime))),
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
  createSerializableLEGACY: (refByField: RefByFieldName) =>
    '__workletHash' in refByField || '__init' in refByField
      ? createWorkletRef(refByField)
      : createObjectRef(refByField),
  // Creates a value that animations can change. It is stored in the UI runtime.
  createShareable: (_runtimeId: number, initialValueRef: object, _isSynchronous: boolean, decoratorRef: object) =>
    createCachedRef((runtime) =>
      runtime.__shareableHostUnpacker(readRef(initialValueRef, runtime), readRef(decoratorRef, runtime)),
    ),
  getStaticFeatureFlag: () => false,
  setDynamicFeatureFlag() {},
  loadUnpackers(...unpackerSources: string[]) {
    // Each source is followed by its file path and its source map, which are not needed.
    for (let sourceIndex = 0; sourceIndex < unpackerSources.length; sourceIndex += 3)
      uiRuntime.eval(`(${unpackerSources[sourceIndex]})()`);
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

const getNowMs = () => performance.now();

Object.assign(uiRuntime, {
  ...Object.fromEntries(Object.entries(refFactories).map(([name, createRef]) => [`_${name}`, createRef])),
  global: uiRuntime,
  performance: { now: getNowMs },
  __workletsModuleProxy: workletsModuleProxy,
  __DEV__: false,
  __RUNTIME_KIND: 2,
  _WORKLET: true,
  _toString: String,
  _getAnimationTimestamp: getNowMs,
  _updateProps() {},
  _maybeFlushUIUpdatesQueue() {},
  __nativeRequestAnimationFrame: (draw: (time: number) => void) => void setTimeout(() => draw(getNowMs()), 16),
  _scheduleTimeoutCallback: (ms: number, id: number) => void setTimeout(() => uiRuntime.__runTimeoutCallback(id), ms),
});
