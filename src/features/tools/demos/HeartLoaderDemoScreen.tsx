/** Still to come. */
export const HeartLoaderDemoScreen = () => null;
