/** Only needed in the browser, where the user can close or reload the page. */
export function useUnsavedChangesWarning(_isDirty: boolean) {}
