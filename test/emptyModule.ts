// Replaces `expo/src/winter` in the unit tests. That module changes global objects, which the tests don't need.
export {};
