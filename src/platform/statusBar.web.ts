// A browser page has no status bar of its own.
export const useLightStatusBar = (_active?: boolean) => {};

export const useDarkStatusBar = () => {};

export const useHiddenStatusBar = () => {};
