// A web page has no status bar.
export const useLightStatusBar = (_isActive?: boolean) => {};

export const useDarkStatusBar = () => {};

export const useHiddenStatusBar = () => {};
