/** Does nothing on Android, where there is no page that the user could close or reload. */
export function useUnsavedChangesWarning(_hasUnsavedChanges: boolean) {}
