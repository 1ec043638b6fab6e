/** Still to come. */
export const ProgressRoute = () => null;
