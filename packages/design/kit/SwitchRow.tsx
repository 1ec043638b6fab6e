import { Platform, type StyleProp, StyleSheet, Switch, View, type ViewStyle } from 'react-native';
import { color, radius, space } from '../tokens';
import { listRowLabel } from './ListRow';
import { Pressable } from './Pressable';
import { SavedMark } from './SavedMark';
import { Text } from './Text';

type Props = {
  /** What the switch controls. */
  title: string;
  value: boolean;
  /** Called with the new value; whoever shows the row stores it and passes it back. */
  onValueChange?: (value: boolean) => void;
  /** The state in words: on, off. */
  stateLabels?: readonly [on: string, off: string];
  /** A further line under the state. */
  detail?: string;
  /** Shows beside the state that the change has been stored. */
  saved?: boolean;
  disabled?: boolean;
  /** Stands in place of the state while the row is disabled. */
  disabledLabel?: string;
  /** Replaces the label made of title and detail. */
  accessibilityLabel?: string;
  style?: StyleProp<ViewStyle>;
};

// In the browser the row alone takes the press: there a tap on the switch would reach both.
const picture = Platform.OS === 'web' && { inert: true };
const browserThumb = Platform.OS === 'web' && { activeThumbColor: color.surface.page };

/** A setting that is on or off; the whole row toggles it. */
export function SwitchRow({
  title,
  value,
  onValueChange,
  stateLabels = ['Włączone', 'Wyłączone'],
  detail,
  saved = false,
  disabled = false,
  disabledLabel,
  accessibilityLabel,
  style,
}: Props) {
  const state = (disabled && disabledLabel) || stateLabels[value ? 0 : 1];
  return (
    <Pressable
      role="switch"
      aria-label={accessibilityLabel ?? listRowLabel(title, detail)}
      aria-checked={value}
      disabled={disabled}
      onPress={() => onValueChange?.(!value)}
      style={({ pressed }) => [styles.row, pressed && styles.pressed, disabled && styles.disabled, style]}
    >
      <View style={styles.texts}>
        <Text variant="headline">{title}</Text>
        <View style={styles.state}>
          <Text variant="label" tone={value && !disabled ? 'ink' : 'secondary'} style={styles.words}>
            {state}
          </Text>
          <SavedMark visible={saved} style={styles.saved} />
        </View>
        {detail ? (
          <Text variant="callout" tone="secondary">
            {detail}
          </Text>
        ) : null}
      </View>
      <View aria-hidden {...picture}>
        <Switch
          value={value}
          onValueChange={onValueChange}
          disabled={disabled}
          trackColor={{ true: color.action.bg, false: color.border.control }}
          thumbColor={color.surface.page}
          {...browserThumb}
        />
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    minHeight: 64,
    paddingVertical: space.sm,
    paddingHorizontal: space.xs,
    borderRadius: radius.md,
  },
  pressed: { backgroundColor: color.surface.sunken },
  disabled: { opacity: 0.5 },
  texts: { flex: 1, gap: 2 },
  state: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.xs },
  words: { flexShrink: 1 },
  saved: { paddingVertical: 0 },
});
