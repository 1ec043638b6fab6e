/** Does nothing on Android, where screen readers move the focus to a new screen themselves. */
export function useMoveFocusToNewScreen() {}
