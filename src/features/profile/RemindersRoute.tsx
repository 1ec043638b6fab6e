/** Still to come. */
export const RemindersRoute = () => null;
