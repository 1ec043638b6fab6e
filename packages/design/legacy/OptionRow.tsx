import { StyleSheet, TouchableOpacity, View } from 'react-native';
import { CheckIcon } from '../kit/icons';
import { Text } from './Text';
import { colors } from './theme/colors';
import type { TextStyleName } from './theme/typography';

type OptionRowProps = {
  label: string;
  selected: boolean;
  onPress: () => void;
  variant?: 'radio' | 'checkbox';
  indicatorPosition?: 'left' | 'right';
  textVariant?: TextStyleName;
  borderRadius?: number;
};

export function OptionRow({
  label,
  selected,
  onPress,
  variant = 'radio',
  indicatorPosition = 'left',
  textVariant = 'l',
  borderRadius = 16,
}: OptionRowProps) {
  const isCheckbox = variant === 'checkbox';
  return (
    <TouchableOpacity
      role={variant}
      aria-checked={selected}
      activeOpacity={0.7}
      onPress={onPress}
      style={[
        styles.optionRow,
        { borderRadius, flexDirection: indicatorPosition === 'left' ? 'row' : 'row-reverse' },
        selected && styles.selected,
      ]}
    >
      <View
        style={[
          styles.indicator,
          selected && styles.selectedIndicator,
          isCheckbox && selected && styles.filledIndicator,
        ]}
      >
        {selected && (isCheckbox ? <CheckIcon size={14} color={colors.white} /> : <View style={styles.dot} />)}
      </View>
      <Text variant={textVariant} color={selected ? colors.primary[600] : undefined} style={styles.label}>
        {label}
      </Text>
    </TouchableOpacity>
  );
}

const styles = StyleSheet.create({
  optionRow: {
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
    padding: 16,
    borderWidth: 1,
    borderColor: colors.border.light,
  },
  selected: { borderColor: colors.primary[500], backgroundColor: colors.primary[50] },
  indicator: {
    alignItems: 'center',
    justifyContent: 'center',
    width: 20,
    height: 20,
    borderWidth: 2,
    borderRadius: 10,
    borderColor: colors.border.light,
  },
  selectedIndicator: { borderColor: colors.primary[500] },
  filledIndicator: { backgroundColor: colors.primary[500] },
  dot: { width: 10, height: 10, borderRadius: 5, backgroundColor: colors.primary[500] },
  label: { flex: 1 },
});
