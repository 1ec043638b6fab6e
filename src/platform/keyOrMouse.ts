/** A phone has neither. */
export const onKeyOrMouse =
  (_listener: () => void): (() => void) =>
  () => {};

export const onSpaceBar = onKeyOrMouse;
