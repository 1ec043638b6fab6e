import { colors } from './colors';
import { borderRadius, shadows, spacing } from './layout';
import { fontSize, lineHeight, typography } from './typography';

export { buttonColorSchemes, colors } from './colors';
export { borderRadius, shadows, spacing } from './layout';
export { fontFamily, fontSize, lineHeight, typography } from './typography';

export const theme = { colors, typography, fontSize, lineHeight, spacing, borderRadius, shadows };
