import { TriangleAlertIcon } from '@melvoras/design/kit/icons';
import { Button, Text } from '@melvoras/design/legacy';
import { colors } from '@melvoras/design/legacy/theme';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { ArrowRight } from './icons';

type DelayedTrainingsBannerProps = { showButton?: boolean; onPress?: () => void; style?: StyleProp<ViewStyle> };

export const DelayedTrainingsBanner = ({ showButton = false, onPress, style }: DelayedTrainingsBannerProps) => (
  <View style={[styles.banner, style]}>
    <View style={styles.headerRow}>
      <Text variant="lBold">Nie trać tempa!</Text>
      <TriangleAlertIcon size={24} color={colors.orange.main} />
    </View>
    <Text variant="m" color={colors.text.secondary} style={styles.text}>
      W swoim harmonogramie masz zaległe treningi! To się zdarza, ważne aby nie odpuszczać.
    </Text>
    {showButton && (
      <Button
        color="orange"
        rightIcon={<ArrowRight size={18} color={colors.white} />}
        onPress={onPress}
        style={styles.button}
      >
        Wracamy na tory
      </Button>
    )}
  </View>
);

const styles = StyleSheet.create({
  banner: { padding: 20, borderRadius: 16, backgroundColor: colors.orange.light },
  headerRow: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  text: { marginTop: 8 },
  button: { alignSelf: 'flex-start', marginTop: 16 },
});
