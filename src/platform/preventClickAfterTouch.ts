/** Not needed on Android, where a touch causes no additional click. */
export const preventClickAfterTouch = undefined;
