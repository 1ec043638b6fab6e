import { ArrowLeftIcon } from '../kit/icons';
import { colors } from './theme/colors';

export const BackArrow = ({ size = 40, color = colors.primary[600] }: { size?: number; color?: string }) => (
  <ArrowLeftIcon size={size} color={color} />
);
