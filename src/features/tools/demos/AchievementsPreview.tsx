/** Still to come. */
export const AchievementsPreview = () => null;
