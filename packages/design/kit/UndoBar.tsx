import { useEffect, useEffectEvent, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { color, elevation, motion, radius, size, space } from '../tokens';
import { MovingView, useReducedMotion } from './device/motion';
import { useScreenReaderEnabled } from './device/screenReader';
import { Pressable } from './Pressable';
import { Text } from './Text';
import { useTextSize } from './useTextSize';

type Props = {
  /** What has just been done, as a sentence. */
  message: string;
  /** Takes it back; whoever shows the bar removes it then. */
  onUndo?: () => void;
  /** The bar has hidden itself and can be removed. */
  onHide?: () => void;
  /** How long it stays, in milliseconds; 0 keeps it. */
  duration?: number;
  /** `floating` pins it above the bottom edge, `inline` leaves it in the layout. */
  placement?: 'floating' | 'inline';
  /** The distance of a floating bar from the bottom edge. */
  bottom?: number;
  style?: StyleProp<ViewStyle>;
};

export const UNDO_DURATION = 8000;

const SHOWN = { opacity: 1, transform: [{ translateY: 0 }] };
const HIDDEN = { opacity: 0, transform: [{ translateY: 16 }] };
const APPEAR = { animationName: { from: HIDDEN, to: SHOWN }, animationDuration: motion.duration.base };
const LEAVE = { ...APPEAR, animationName: { from: SHOWN, to: HIDDEN } };

/** Reports a change that has just been made and offers, for a while, to take it back. */
export function UndoBar({
  message,
  onUndo,
  onHide,
  duration = UNDO_DURATION,
  placement = 'floating',
  bottom = space.md,
  style,
}: Props) {
  const { stacked } = useTextSize();
  const still = useReducedMotion();
  const screenReader = useScreenReaderEnabled();
  const [hidden, setHidden] = useState(false);
  const reportHidden = useEffectEvent(() => onHide?.());

  // Who listens to the screen needs longer to reach the button: then the bar stays until it is removed.
  const hidesItself = duration > 0 && !screenReader;
  useEffect(() => {
    if (!hidesItself || hidden) return;
    const timer = setTimeout(() => setHidden(true), duration);
    return () => clearTimeout(timer);
  }, [hidesItself, hidden, duration]);

  useEffect(() => {
    if (!hidden) return;
    const timer = setTimeout(reportHidden, still ? 0 : motion.duration.base);
    return () => clearTimeout(timer);
  }, [hidden, still]);

  return (
    <MovingView
      role="alert"
      aria-live="polite"
      aria-hidden={hidden}
      animation={!still && (hidden ? LEAVE : APPEAR)}
      style={[
        styles.bar,
        stacked && styles.stacked,
        placement === 'floating' && [styles.floating, { bottom }],
        hidden && styles.hidden,
        style,
      ]}
    >
      <Text variant="callout" tone="onBrand" style={stacked ? styles.messageAbove : styles.message}>
        {message}
      </Text>
      {!stacked && <View style={styles.divider} />}
      <Pressable
        role="button"
        aria-label={`Cofnij: ${message}`}
        onPress={onUndo}
        hitSlop={space.xs}
        style={({ pressed }) => [styles.undo, stacked && styles.undoBelow, pressed && styles.pressed]}
      >
        <Text variant="headline" tone="onBrand">
          Cofnij
        </Text>
      </Pressable>
    </MovingView>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    minHeight: size.button,
    paddingLeft: space.md,
    paddingRight: space.xs,
    borderRadius: radius.lg,
    backgroundColor: color.surface.ink,
    ...elevation.raised,
  },
  stacked: { flexDirection: 'column', alignItems: 'stretch', gap: 0 },
  floating: { position: 'absolute', left: space.gutter, right: space.gutter },
  hidden: { ...HIDDEN, pointerEvents: 'none' },
  message: { flex: 1, paddingVertical: space.sm },
  messageAbove: { paddingTop: space.sm, paddingRight: space.xs },
  divider: {
    alignSelf: 'stretch',
    width: 2 * StyleSheet.hairlineWidth,
    marginVertical: space.sm,
    backgroundColor: 'rgba(255,255,255,0.3)',
  },
  undo: {
    minWidth: size.touchMin,
    minHeight: size.touchMin,
    paddingHorizontal: space.sm,
    alignItems: 'center',
    justifyContent: 'center',
  },
  undoBelow: { alignSelf: 'flex-end' },
  pressed: { opacity: 0.6 },
});
