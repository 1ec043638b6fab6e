type CatalogQueryResult = {
  isError: boolean;
  isLoading: boolean;
  isPaused: boolean;
  error: unknown;
  failureReason: unknown;
};

/** Matches the messages of network errors. Each platform and browser has a different message. */
const NETWORK_ERROR_PATTERN =
  /network request failed|failed to fetch|networkerror|network connection.*lost|internet connection.*offline|unable to resolve host/is;

const isNetworkError = (queryError: unknown) =>
  typeof queryError === 'object' &&
  queryError !== null &&
  'message' in queryError &&
  NETWORK_ERROR_PATTERN.test(String(queryError.message));

/** Combines the states of all queries that load the plan catalogue into one state for its screen. */
export function catalogQueryState(queryResults: CatalogQueryResult[], isRestoring: boolean, isOnline: boolean) {
  const isOffline =
    !isOnline ||
    queryResults.some(
      ({ isPaused, error, failureReason }) => isPaused || isNetworkError(error) || isNetworkError(failureReason),
    );
  return {
    offline: isOffline,
    error: queryResults.some(({ isError }) => isError),
    loading: isRestoring || (!isOffline && queryResults.some(({ isLoading }) => isLoading)),
  };
}
