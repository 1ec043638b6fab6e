/** Still to come. */
export const VerifyEmailScreen = () => null;
