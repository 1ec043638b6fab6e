import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { color, radius, size, space } from '../tokens';
import { ChevronRightIcon, CircleCheckIcon, CircleIcon, MoonIcon, PauseIcon } from './icons';
import { MaybeButton } from './MaybeButton';
import { StatusPill } from './StatusPill';
import { Text } from './Text';
import { useTextSize } from './useTextSize';

type Status = 'upcoming' | 'done' | 'today' | 'rest' | 'break';

type Props = {
  title: string;
  detail?: string;
  date?: string;
  status?: Status;
  /** Makes a training day a button; rest and break days never are one. */
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
};

const SPOKEN: Partial<Record<Status, string>> = { done: 'zrobiony', today: 'dziś' };

/** One day of a plan. */
export function DayRow({ title, detail, date, status = 'upcoming', onPress, style }: Props) {
  const { stacked } = useTextSize();
  const label = [title, detail, date, SPOKEN[status]].filter(Boolean).join(', ');

  if (status === 'rest' || status === 'break') {
    const when = date ? (
      <Text variant="callout" tone="tertiary">
        {date}
      </Text>
    ) : null;
    return (
      <View accessible role="group" aria-label={label} style={[styles.row, styles.pause, style]}>
        <Marker status={status} />
        <View style={styles.texts}>
          <Text variant="callout" tone="secondary">
            {title}
          </Text>
          {stacked && when}
        </View>
        {!stacked && when}
      </View>
    );
  }

  const end = <End status={status} date={date} />;
  return (
    <MaybeButton
      label={label}
      onPress={onPress}
      style={[styles.row, styles.training, status === 'today' && styles.today, style]}
      pressedStyle={styles.pressed}
    >
      <Marker status={status} />
      <View style={styles.texts}>
        <Text variant="headline">{title}</Text>
        {detail ? (
          <Text variant="callout" tone="secondary" numberOfLines={2}>
            {detail}
          </Text>
        ) : null}
        {stacked && <View style={styles.endBelow}>{end}</View>}
      </View>
      {!stacked && end}
      {onPress && <ChevronRightIcon size={size.iconSmall} color={color.icon.inactive} />}
    </MaybeButton>
  );
}

function Marker({ status }: { status: Status }) {
  return <View style={styles.marker}>{MARKER[status]}</View>;
}

const MARKER: Record<Status, React.ReactElement> = {
  done: <CircleCheckIcon size={size.icon} color={color.success.fg} />,
  today: <CircleIcon size={size.icon} color={color.action.bg} fill={color.action.bg} />,
  rest: <MoonIcon size={size.iconSmall} color={color.icon.inactive} />,
  break: <PauseIcon size={size.iconSmall} color={color.icon.inactive} />,
  upcoming: <CircleIcon size={size.icon} color={color.icon.inactive} />,
};

function End({ status, date }: { status: Status; date?: string }) {
  if (status === 'today')
    return (
      <StatusPill tone="today" style={styles.pill}>
        Dziś
      </StatusPill>
    );
  if (!date) return null;
  return status === 'done' ? (
    <Text variant="label" tone="success">
      {`${date} ✓`}
    </Text>
  ) : (
    <Text variant="label" tone="tertiary">
      {date}
    </Text>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    paddingHorizontal: space.xs,
    borderRadius: radius.md,
  },
  pause: { minHeight: size.touchMin, paddingVertical: space.xs },
  training: { minHeight: 64, paddingVertical: space.sm },
  today: { backgroundColor: color.surface.brandSoft },
  pressed: { opacity: 0.7 },
  marker: { width: size.icon, alignItems: 'center' },
  texts: { flex: 1, gap: 2 },
  endBelow: { alignItems: 'flex-start', marginTop: 2 },
  // Centred beside the texts, at the start under them.
  pill: { alignSelf: 'auto' },
});
