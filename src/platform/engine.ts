// The phone's JavaScript engine does not know `toSorted` yet, and no check on a computer would notice.
Array.prototype.toSorted ??= function toSorted<T>(this: T[], compare?: (a: T, b: T) => number) {
  return [...this].sort(compare);
};
