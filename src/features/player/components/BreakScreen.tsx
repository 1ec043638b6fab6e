import { Pressable, Text, useReducedMotion } from '@melvoras/design/kit';
import { announce } from '@melvoras/design/kit/device/screenReader';
import { fontFamily, motion, radius, space } from '@melvoras/design/tokens';
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useLatest } from '@/platform/useLatest';
import { type BreakTimer, breakOver, breakRingFraction, breakSecondsLeft } from '../model/breakTimer';
import { breakCopy } from '../model/copy';
import { BreakRing } from './BreakRing';
import { onVideo } from './onVideo';

type Props = {
  timer: BreakTimer;
  /** True while the countdown is paused. */
  held: boolean;
  onToggleHold: () => void;
  onSkip: () => void;
  /** Called once, when the countdown has reached 0. */
  onEnd: () => void;
};

const TICK_MS = 200;
const GAP = 14;

/** Returns the current time and updates it while the countdown runs. Calls `onEnd` when the countdown is over. */
function useBreakClock(timer: BreakTimer, onEnd: () => void): number {
  const [now, setNow] = useState(() => performance.now());
  const latestOnEnd = useLatest(onEnd);
  const isOver = breakOver(timer, now);

  useEffect(() => {
    setNow(performance.now());
    if (timer.since === null) return;
    const interval = setInterval(() => setNow(performance.now()), TICK_MS);
    return () => clearInterval(interval);
  }, [timer]);

  const hasEnded = useRef(false);
  useEffect(() => {
    if (!isOver || hasEnded.current) return;
    hasEnded.current = true;
    latestOnEnd.current();
  }, [isOver, latestOnEnd]);

  return now;
}

/** The break between two parts of a training. The user can pause the countdown to the next part, or skip the break. */
export function BreakScreen({ timer, held, onToggleHold, onSkip, onEnd }: Props) {
  const reducedMotion = useReducedMotion();
  const now = useBreakClock(timer, onEnd);
  const seconds = breakSecondsLeft(timer, now);
  const { width, height } = useWindowDimensions();

  useEffect(() => announce(`${breakCopy.title}. ${breakCopy.next}`), []);

  return (
    <View style={[styles.scrim, width > height && styles.landscape]} aria-modal>
      <Text variant="title1" role="heading" color={onVideo.text} style={styles.title}>
        {breakCopy.title}
      </Text>
      <View role="timer" accessible aria-label={breakCopy.countdownLabel(seconds, held)}>
        <BreakRing fraction={breakRingFraction(timer, now, reducedMotion)} duration={TICK_MS}>
          <Text variant="display" scale="control" color={onVideo.text} style={styles.seconds}>
            {seconds}
          </Text>
        </BreakRing>
      </View>
      <Text variant="callout" color={onVideo.text} align="center" style={styles.message}>
        {`${breakCopy.next}\n${breakCopy.tip}`}
      </Text>
      <View style={styles.buttons}>
        <BreakButton label={held ? breakCopy.resume : breakCopy.hold} onPress={onToggleHold} />
        <BreakButton solid label={breakCopy.skip} onPress={onSkip} />
      </View>
    </View>
  );
}

type ButtonProps = { label: string; onPress: () => void; solid?: boolean };

function BreakButton({ label, onPress, solid = false }: ButtonProps) {
  return (
    <Pressable
      role="button"
      aria-label={label}
      onPress={onPress}
      style={({ pressed }) => [styles.button, solid ? styles.solid : styles.glass, pressed && styles.pressed]}
    >
      <Text
        variant="button"
        scale="onPhoto"
        align="center"
        color={solid ? onVideo.closeIcon : onVideo.text}
        style={styles.label}
      >
        {label}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  scrim: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    gap: GAP,
    padding: space.lg,
    backgroundColor: onVideo.breakScrim,
  },
  // In landscape format there is little height, so the buttons are next to the ring.
  landscape: { flexWrap: 'wrap', alignContent: 'center', columnGap: space.xxl },
  buttons: { gap: GAP },
  title: { fontSize: 26, lineHeight: 32, letterSpacing: -0.4 },
  seconds: { fontSize: 44, lineHeight: 52, letterSpacing: 0, fontVariant: ['tabular-nums'] },
  message: { maxWidth: 300, opacity: 0.92 },
  button: {
    minWidth: 220,
    minHeight: 48,
    justifyContent: 'center',
    paddingHorizontal: 22,
    paddingVertical: 14,
    borderRadius: radius.pill,
  },
  glass: { backgroundColor: onVideo.glassButton, borderWidth: 1, borderColor: onVideo.glassButtonBorder },
  solid: { backgroundColor: onVideo.closeControl },
  pressed: { transform: [{ scale: motion.pressScale }] },
  label: { fontFamily: fontFamily.bold, fontSize: 16, lineHeight: 20 },
});
