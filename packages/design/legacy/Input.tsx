import { type ReactNode, useState } from 'react';
import {
  type StyleProp,
  StyleSheet,
  TextInput,
  type TextInputProps,
  TouchableOpacity,
  View,
  type ViewStyle,
} from 'react-native';
import { EyeIcon, EyeOffIcon } from '../kit/icons';
import { Text } from './Text';
import { colors } from './theme/colors';
import { typography } from './theme/typography';

type Look = { isWrong: boolean; isFocused: boolean; isInverted: boolean; rounded: boolean; disabled: boolean };

type Props = Omit<TextInputProps, 'style'> & {
  label?: string;
  error?: string;
  /** Gives way to the error. */
  hint?: string;
  leftSection?: ReactNode;
  rightSection?: ReactNode;
  disabled?: boolean;
  /** For dark backgrounds. */
  isInverted?: boolean;
  rounded?: boolean;
  style?: StyleProp<ViewStyle>;
};

function colorsOf({ isWrong, isFocused, isInverted, rounded, disabled }: Look) {
  const { primary, text, white } = colors;
  const error = rounded && isInverted ? '#FFB9BC' : colors.error.main;
  const plain = isInverted ? white : rounded ? primary[600] : undefined;
  const placeholder = isInverted || rounded ? primary[450] : text.secondary;
  return {
    error,
    text: isWrong ? error : (plain ?? text.primary),
    placeholder: isWrong ? error : isInverted && rounded ? text.inverseDimmed : placeholder,
    toggle: isWrong ? error : isInverted ? white : primary[600],
    border: isWrong ? error : isFocused && !isInverted ? primary[500] : (plain ?? colors.border.light),
    background: disabled ? colors.gray[100] : isInverted ? 'transparent' : white,
  };
}

export function Input({
  label,
  error,
  hint,
  leftSection,
  rightSection,
  disabled = false,
  secureTextEntry,
  isInverted = false,
  rounded = false,
  style,
  onFocus,
  onBlur,
  ...rest
}: Props) {
  const [isFocused, setFocused] = useState(false);
  const [isShown, setShown] = useState(false);
  const isPassword = secureTextEntry !== undefined;
  const look = colorsOf({ isWrong: Boolean(error), isFocused, isInverted, rounded, disabled });
  const Eye = isShown ? EyeOffIcon : EyeIcon;
  return (
    <View style={[styles.column, style]}>
      {label && (
        <Text variant="mBold" color={isInverted ? colors.white : undefined} style={styles.label}>
          {label}
        </Text>
      )}
      <View
        style={[
          styles.box,
          { borderColor: look.border, backgroundColor: look.background, borderRadius: rounded ? 9999 : 4 },
          disabled && styles.disabled,
        ]}
      >
        {leftSection && <View style={styles.left}>{leftSection}</View>}
        <TextInput
          aria-label={label}
          {...rest}
          {...(isPassword && { autoCapitalize: 'none', autoCorrect: false })}
          editable={!disabled}
          secureTextEntry={isPassword && !isShown}
          placeholderTextColor={look.placeholder}
          onFocus={(event) => {
            setFocused(true);
            onFocus?.(event);
          }}
          onBlur={(event) => {
            setFocused(false);
            onBlur?.(event);
          }}
          style={[
            styles.input,
            { color: look.text },
            leftSection ? styles.besideLeft : null,
            isPassword || rightSection ? styles.besideRight : null,
          ]}
        />
        {isPassword ? (
          <TouchableOpacity
            role="button"
            aria-label={isShown ? 'Ukryj hasło' : 'Pokaż hasło'}
            hitSlop={10}
            onPress={() => setShown(!isShown)}
            style={styles.right}
          >
            <Eye size={20} color={look.toggle} />
          </TouchableOpacity>
        ) : (
          rightSection
        )}
      </View>
      {(error || hint) && (
        <Text variant="s" color={error ? look.error : colors.text.tertiary} style={styles.below}>
          {error || hint}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  column: { width: '100%' },
  label: { marginBottom: 6 },
  box: { flexDirection: 'row', alignItems: 'center', minHeight: 40, borderWidth: 1 },
  disabled: { opacity: 0.6 },
  left: { paddingLeft: 16 },
  right: { paddingRight: 16 },
  input: { ...typography.l, flex: 1, paddingHorizontal: 16, paddingVertical: 12 },
  besideLeft: { paddingLeft: 4 },
  besideRight: { paddingRight: 4 },
  below: { marginTop: 4, marginLeft: 16 },
});
