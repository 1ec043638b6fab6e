export const isPageLoading = (): boolean => false;

export const reloadPage = () => {};
