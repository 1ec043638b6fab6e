type CatalogQuery = {
  isError: boolean;
  isLoading: boolean;
  isPaused: boolean;
  error: unknown;
  failureReason: unknown;
};

/** Matches the errors for a missing network. Each platform and browser has its own message. */
const NETWORK_ERROR_MESSAGE =
  /network request failed|failed to fetch|networkerror|network connection.*lost|internet connection.*offline|unable to resolve host/is;

const isNetworkFailure = (failure: unknown) =>
  typeof failure === 'object' &&
  failure !== null &&
  'message' in failure &&
  NETWORK_ERROR_MESSAGE.test(String(failure.message));

/** Combines the states of the catalogue's queries into one state for its screen. */
export function catalogQueryState(queries: CatalogQuery[], isRestoring: boolean, isOnline: boolean) {
  const offline =
    !isOnline ||
    queries.some(
      ({ isPaused, error, failureReason }) => isPaused || isNetworkFailure(error) || isNetworkFailure(failureReason),
    );
  return {
    offline,
    error: queries.some(({ isError }) => isError),
    loading: isRestoring || (!offline && queries.some(({ isLoading }) => isLoading)),
  };
}
