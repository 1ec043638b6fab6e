/** Only pages can be closed or loaded anew over what she has typed. */
export function useUnsavedPage(_isDirty: boolean) {}
