/** Still to come. */
export const HelpRoute = () => null;
