/**
 * True until the page has finished loading. A browser can restore a page from its history, or after it had closed the
 * tab to save memory. While that page loads, the browser may answer requests with old responses from its cache. Such a
 * response may even say that the session has ended.
 */
export const isPageLoading = (): boolean => document.readyState !== 'complete';

export const reloadPage = () => location.reload();
