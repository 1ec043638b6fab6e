import { colors } from '@melvoras/design/legacy/theme';
import Svg, { Path } from 'react-native-svg';

type IconProps = { size?: number; color?: string };

const renderIcon = (viewBox: string, pathData: string, strokeWidth: number, { size, color }: Required<IconProps>) => (
  <Svg width={size} height={size} viewBox={viewBox} fill="none">
    <Path d={pathData} stroke={color} strokeWidth={strokeWidth} strokeLinecap="round" strokeLinejoin="round" />
  </Svg>
);

export const ArrowRight = ({ size = 40, color = colors.primary[600] }: IconProps) =>
  renderIcon('0 0 18 18', 'M15.75 9L12 5.25M15.75 9L12 12.75M15.75 9H2.25', 1, { size, color });

export const XIcon = ({ size = 24, color = 'white' }: IconProps) =>
  renderIcon('0 0 24 24', 'M8 8L16 16M16 8L8 16', 2, { size, color });

export const RetryIcon = ({ size = 20, color = '#D4D4D4' }: IconProps) =>
  renderIcon('0 0 15 17', 'M13.5 10.2A6.25 6.25 0 1 1 12.6 5.17H13.5M9.33 5.17H13.5V1', 2, { size, color });

export const PlayIcon = ({ size = 14, color = '#D4D4D4' }: IconProps) =>
  renderIcon('0 0 14 15', 'M1 2.2C1 1.3 2 0.7 2.8 1.2L12 6.2C12.7 6.6 12.7 7.6 12 8L2.8 13.1C2 13.5 1 12.9 1 12Z', 2, {
    size,
    color,
  });
