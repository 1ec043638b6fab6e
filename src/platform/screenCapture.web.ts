/** A browser cannot prevent screenshots. */
export const blockScreenCapture = (_key: string) => () => {};
