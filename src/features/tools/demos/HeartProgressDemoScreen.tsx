/** Still to come. */
export const HeartProgressDemoScreen = () => null;
