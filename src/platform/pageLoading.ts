/** A phone has no page: all its code is there. */
export const isPageLoading = (): boolean => false;

export const reloadPage = () => {};
