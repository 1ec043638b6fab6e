// Hermes, the JavaScript engine on Android, does not support `toSorted` yet. Unit tests can't detect this, because they
// run in Node.js.
Array.prototype.toSorted ??= function toSorted<T>(this: T[], compareItems?: (a: T, b: T) => number) {
  return [...this].sort(compareItems);
};
