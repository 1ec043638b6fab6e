/** In the browser, `public/index.html` loads the fonts. */
export const useFontsReady = (): boolean => true;
