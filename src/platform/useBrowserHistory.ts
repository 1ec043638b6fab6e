/** Only the browser has a history with Back and Forward buttons. */
export function useBrowserHistory(_isSheetOpen: () => boolean) {}
