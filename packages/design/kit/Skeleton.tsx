import { useSyncExternalStore } from 'react';
import { AppState, type DimensionValue, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { color, motion, radius as radii } from '../tokens';
import { MovingView, useReducedMotion } from './device/motion';
import { Heart } from './Logo';

type Props = {
  width?: DimensionValue;
  height?: number;
  radius?: number;
  /** The brand heart in the middle, for what will be a photo. */
  heart?: boolean;
  style?: StyleProp<ViewStyle>;
};

/** A softly pulsing block where something is still loading. */
export function Skeleton({ width = '100%', height = 16, radius = radii.sm, heart = false, style }: Props) {
  const active = useSyncExternalStore(onAppState, isActive);
  const reduced = useReducedMotion();
  return (
    <MovingView
      aria-hidden
      animation={active && !reduced && pulse}
      style={[styles.block, { width, height, borderRadius: radius }, style]}
    >
      {heart && <Heart size={Math.min(40, Math.max(24, Math.round(height * 0.18)))} color={color.icon.placeholder} />}
    </MovingView>
  );
}

function onAppState(listener: () => void) {
  const subscription = AppState.addEventListener('change', listener);
  return () => subscription.remove();
}

const isActive = () => (AppState.currentState ?? 'active') === 'active';

const pulse = {
  animationName: { from: { opacity: 1 }, to: { opacity: 0.5 } },
  animationDuration: 2 * motion.duration.slow,
  animationDirection: 'alternate',
  animationIterationCount: 'infinite',
  animationTimingFunction: 'ease-in-out',
} as const;

const styles = StyleSheet.create({
  block: { alignItems: 'center', justifyContent: 'center', backgroundColor: color.surface.sunken },
});
