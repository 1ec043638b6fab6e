/** Still to come. */
export const BadgesRoute = () => null;
