/** Still to come. */
export const PlayerSettingsScreen = () => null;
