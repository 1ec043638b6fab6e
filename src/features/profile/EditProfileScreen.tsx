/** Still to come. */
export const EditProfileScreen = () => null;
