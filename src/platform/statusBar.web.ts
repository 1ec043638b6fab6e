// A web page has no status bar.
export const useLightStatusBar = (_active?: boolean) => {};

export const useDarkStatusBar = () => {};

export const useHiddenStatusBar = () => {};
