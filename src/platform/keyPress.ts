/** A phone has no keys to press. */
export const onKeyPress =
  (_listener: () => void): (() => void) =>
  () => {};
