import { StyleSheet, TouchableOpacity, View } from 'react-native';
import { BackArrow } from './BackArrow';
import { runBackAction } from './backAction';
import { HeartLogo } from './HeartLogo';
import { Text } from './Text';
import { colors } from './theme/colors';

type HeaderProps = {
  title: string;
  hideBackButton?: boolean;
  /** Makes the title and the icons white, for dark backgrounds. */
  isInverted?: boolean;
};

export function Header({ title, hideBackButton = false, isInverted = false }: HeaderProps) {
  const foregroundColor = isInverted ? colors.white : colors.black;
  return (
    <View style={styles.headerRow}>
      {!hideBackButton && (
        <TouchableOpacity role="button" aria-label="Wróć" onPress={runBackAction}>
          <BackArrow size={24} color={foregroundColor} />
        </TouchableOpacity>
      )}
      <Text variant="mBold" color={foregroundColor} role="heading">
        {title}
      </Text>
      <HeartLogo color={isInverted ? colors.white : colors.primary[600]} />
    </View>
  );
}

const styles = StyleSheet.create({
  headerRow: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', paddingVertical: 16 },
});
