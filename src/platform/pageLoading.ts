export const isPageLoading = (): boolean => false;
