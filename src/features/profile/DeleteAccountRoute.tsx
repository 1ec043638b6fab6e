/** Still to come. */
export const DeleteAccountRoute = () => null;
