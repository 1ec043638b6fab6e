/** Still to come. */
export const MusicPrototypeScreen = () => null;
