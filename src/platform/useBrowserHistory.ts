/** A phone keeps no history of its own. */
export function useBrowserHistory(_isSheetOpen: () => boolean) {}
