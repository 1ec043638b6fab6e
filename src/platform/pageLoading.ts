/** Always false on Android, where no page has to load. */
export const isPageLoading = (): boolean => false;

export const reloadPage = () => {};
