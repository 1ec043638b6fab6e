/**
 * Features of Node that are missing in Hermes, the JavaScript engine of the Android app. The bundle of the app must
 * contain an implementation of those that it uses.
 */
const MISSING_FEATURES: [object, string[]][] = [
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
  for (const [owner, names] of MISSING_FEATURES) for (const name of names) Reflect.deleteProperty(owner, name);
}
