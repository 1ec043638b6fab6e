/** Does nothing on Android, where the app is used by touch. */
export const addKeyOrMouseListener =
  (_listener: () => void): (() => void) =>
  () => {};

export const addSpaceBarListener = addKeyOrMouseListener;
