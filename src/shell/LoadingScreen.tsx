import { MovingView, Text } from '@melvoras/design/kit';
import { color, motion, space } from '@melvoras/design/tokens';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

/** Most waits are over before a spinner would make sense. */
const appearing = {
  animationName: { from: { opacity: 0 }, to: { opacity: 1 } },
  animationDuration: motion.duration.slow,
  animationDelay: 250,
  animationFillMode: 'backwards',
} as const;

export const LoadingScreen = () => (
  <View accessible aria-label="Ładowanie" style={styles.page}>
    <MovingView animation={appearing} style={styles.spinner}>
      <ActivityIndicator size="large" color={color.action.bg} />
      <Text variant="callout" tone="secondary">
        Ładowanie...
      </Text>
    </MovingView>
  </View>
);

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: color.surface.page },
  spinner: { alignItems: 'center', gap: space.sm },
});
