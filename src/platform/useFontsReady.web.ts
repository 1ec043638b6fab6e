/** The page itself brings the font: `public/index.html`. */
export const useFontsReady = (): boolean => true;
