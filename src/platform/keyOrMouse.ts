/** Does nothing on Android, where the app is used by touch. */
export const onKeyOrMouse =
  (_listener: () => void): (() => void) =>
  () => {};

export const onSpaceBar = onKeyOrMouse;
