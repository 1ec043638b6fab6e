/**
 * Node features that are missing in Hermes, the JavaScript engine of the Android app. If the app uses one of them, its
 * bundle must contain an implementation.
 */
const FEATURES_MISSING_IN_HERMES: [object, string[]][] = [
  [
    globalThis,
    `fetch Headers Request Response FormData WebSocket navigator crypto Crypto CryptoKey SubtleCrypto AbortController
    AbortSignal Blob File Event EventTarget CustomEvent MessageChannel MessagePort MessageEvent BroadcastChannel
    structuredClone URL URLSearchParams DOMException TextDecoder TextDecoderStream TextEncoderStream ReadableStream
    WritableStream TransformStream CompressionStream DecompressionStream WebAssembly setImmediate clearImmediate
    performance localStorage sessionStorage Buffer PerformanceObserver PerformanceEntry`.split(/\s+/),
  ],
  [Array, ['fromAsync']],
  [Array.prototype, ['toSorted', 'toReversed', 'toSpliced', 'with']],
  [Object, ['groupBy']],
  [Map, ['groupBy']],
  [Promise, ['withResolvers', 'try']],
  [Set.prototype, ['union', 'intersection', 'difference', 'symmetricDifference', 'isSubsetOf', 'isSupersetOf']],
  [String.prototype, ['isWellFormed', 'toWellFormed']],
];

export function removeFeaturesMissingInHermes() {
  for (const [owner, featureNames] of FEATURES_MISSING_IN_HERMES)
    for (const featureName of featureNames) Reflect.deleteProperty(owner, featureName);
}
