type CatalogQuery = {
  isError: boolean;
  isLoading: boolean;
  isPaused: boolean;
  error: unknown;
  failureReason: unknown;
};

/** Phones and browsers say each in their own words that there is no network. */
const NETWORK_FAILURE =
  /network request failed|failed to fetch|networkerror|network connection.*lost|internet connection.*offline|unable to resolve host/is;

const isNetworkFailure = (failure: unknown) =>
  typeof failure === 'object' &&
  failure !== null &&
  'message' in failure &&
  NETWORK_FAILURE.test(String(failure.message));

/** What the catalogue says about its data, from the reads behind it. */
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
