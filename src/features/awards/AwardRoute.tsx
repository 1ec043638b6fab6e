/** Still to come. */
export const AwardRoute = () => null;
