import { color } from '@melvoras/design/tokens';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

export const LoadingData = () => (
  <View style={styles.screen}>
    <ActivityIndicator color={color.action.bg} aria-label="Wczytuję Twoje dane" />
  </View>
);

const styles = StyleSheet.create({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: color.surface.page },
});
