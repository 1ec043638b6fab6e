import { useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { color, radius, space } from '../tokens';
import { useReducedMotion } from './device/motion';
import { Pressable } from './Pressable';
import { Text } from './Text';

const ROW = 72;
const HOURS = Array.from({ length: 24 }, (_, hour) => hour);
const QUARTERS = [0, 15, 30, 45];

const twoDigits = (value: number) => String(value).padStart(2, '0');

type Props = {
  /** "7:05" or "07:05". */
  time: string;
  /** Takes "7:00", "18:45". */
  onChange: (time: string) => void;
};

/** Hour and minutes, each on a wheel of its own. */
export function TimeWheel({ time, onChange }: Props) {
  const [hour = 0, minute = 0] = time.split(':').map(Number);
  const [minutes, setMinutes] = useState(QUARTERS);
  // Minutes that were chosen on a finer clock stay on the wheel.
  if (!minutes.includes(minute)) setMinutes([...minutes, minute].sort((a, b) => a - b));
  return (
    <View style={styles.wheels}>
      <View style={styles.band} />
      <Wheel
        label="Godzina"
        values={HOURS}
        value={hour}
        text={String}
        onChange={(value) => onChange(`${value}:${twoDigits(minute)}`)}
      />
      <Text aria-hidden variant="title1" scale="chrome" tone="ink">
        :
      </Text>
      <Wheel
        label="Minuty"
        values={minutes}
        value={minute}
        text={twoDigits}
        onChange={(value) => onChange(`${hour}:${twoDigits(value)}`)}
      />
    </View>
  );
}

type WheelProps = {
  label: string;
  values: number[];
  value: number;
  text: (value: number) => string;
  onChange: (value: number) => void;
};

function Wheel({ label, values, value, text, onChange }: WheelProps) {
  const view = useRef<ScrollView>(null);
  const animated = !useReducedMotion();
  const index = values.indexOf(value);
  /** The row in the middle, as far as the wheel has turned. */
  const middle = useRef(-1);
  const turnTo = (row: number, smoothly: boolean) => view.current?.scrollTo({ y: row * ROW, animated: smoothly });

  useEffect(() => {
    // A time chosen elsewhere turns the wheel; her own finger already has.
    if (middle.current !== index) view.current?.scrollTo({ y: index * ROW, animated: false });
  }, [index]);

  return (
    <ScrollView
      ref={view}
      role="radiogroup"
      aria-label={label}
      // In the browser the pages are the rows; the phone takes the interval.
      pagingEnabled
      snapToInterval={ROW}
      decelerationRate="fast"
      nestedScrollEnabled
      showsVerticalScrollIndicator={false}
      scrollEventThrottle={16}
      onLayout={() => turnTo(index, false)}
      onScroll={({ nativeEvent }) => {
        const row = Math.round(nativeEvent.contentOffset.y / ROW);
        const turned = values[row];
        middle.current = row;
        if (turned !== undefined && turned !== value) onChange(turned);
      }}
      style={styles.wheel}
    >
      <View style={styles.row} />
      {values.map((each, row) => (
        <Pressable
          key={each}
          role="radio"
          aria-checked={each === value}
          // One stop for the keyboard; its arrows turn the wheel.
          tabIndex={each === value ? 0 : -1}
          onPress={() => turnTo(row, animated)}
          style={styles.row}
        >
          <Text
            variant={each === value ? 'display' : 'title1'}
            scale="chrome"
            tone={each === value ? 'ink' : 'tertiary'}
          >
            {text(each)}
          </Text>
        </Pressable>
      ))}
      <View style={styles.row} />
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  wheels: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: space.md, height: 3 * ROW },
  band: {
    position: 'absolute',
    top: ROW,
    left: 0,
    right: 0,
    height: ROW,
    borderRadius: radius.lg,
    backgroundColor: color.surface.brandSoft,
  },
  wheel: { flexGrow: 0, width: 96, height: 3 * ROW },
  row: { alignItems: 'center', justifyContent: 'center', height: ROW },
});
