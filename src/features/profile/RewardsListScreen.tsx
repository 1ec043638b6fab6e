/** Still to come. */
export const RewardsListScreen = () => null;
