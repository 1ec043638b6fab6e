/**
 * Until then the browser answers a page that it brings back, by its history or after it had dropped the tab, with what
 * the server said last time: also that her session has ended.
 */
export const isPageLoading = (): boolean => document.readyState !== 'complete';

export const reloadPage = () => location.reload();
