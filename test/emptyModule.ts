// Replaces `expo/src/winter` in the unit tests. That module adds polyfills to the global object, which the tests don't
// need.
export {};
