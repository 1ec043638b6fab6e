/** Still to come. */
export const RewardDetailScreen = () => null;
