import { AnimatedView, Text } from '@melvoras/design/kit';
import { color, motion, space } from '@melvoras/design/tokens';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

/** The loading indicator appears after a delay, because most screens load faster than that. */
const spinnerFadeIn = {
  animationName: { from: { opacity: 0 }, to: { opacity: 1 } },
  animationDuration: motion.duration.slow,
  animationDelay: 250,
  animationFillMode: 'backwards',
} as const;

export const LoadingScreen = () => (
  <View accessible aria-label="Ładowanie" style={styles.page}>
    <AnimatedView animation={spinnerFadeIn} style={styles.spinnerWithText}>
      <ActivityIndicator size="large" color={color.action.bg} />
      <Text variant="callout" tone="secondary">
        Ładowanie...
      </Text>
    </AnimatedView>
  </View>
);

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: color.surface.page },
  spinnerWithText: { alignItems: 'center', gap: space.sm },
});
