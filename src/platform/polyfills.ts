// Hermes, the JavaScript engine on Android, does not support `toSorted` yet. Unit tests don't show this.
Array.prototype.toSorted ??= function toSorted<T>(this: T[], compare?: (a: T, b: T) => number) {
  return [...this].sort(compare);
};
