/**
 * True until the page has finished loading. The browser can restore a page from its history, or after it has closed the
 * tab to save memory. While it restores a page, requests can return outdated responses from the browser's cache. Such a
 * response might even say that the session has ended.
 */
export const isPageLoading = (): boolean => document.readyState !== 'complete';

export const reloadPage = () => location.reload();
