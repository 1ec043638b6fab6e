import { useWindowDimensions } from 'react-native';

/** On tablets and in wide browser windows the screens keep the width of a large phone. */
export const COLUMN_WIDTH = 560;

export const useColumnWidth = () => Math.min(useWindowDimensions().width, COLUMN_WIDTH);
