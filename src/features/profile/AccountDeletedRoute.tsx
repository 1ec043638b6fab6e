/** Still to come. */
export const AccountDeletedRoute = () => null;
