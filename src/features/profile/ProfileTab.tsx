/** Still to come. */
export const ProfileTab = () => null;
