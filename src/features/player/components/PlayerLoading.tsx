import { IconButton } from '@melvoras/design/kit';
import { XIcon } from '@melvoras/design/kit/icons';
import { space } from '@melvoras/design/tokens';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { controlLabels } from '../model/copy';
import { onVideo } from './onVideo';

/** The loading indicator of the player. It is shown while the training or the URLs of its videos are loading. */
export function PlayerLoading({ onClose }: { onClose: () => void }) {
  const insets = useSafeAreaInsets();
  return (
    <>
      <ActivityIndicator size="large" color={onVideo.icon} aria-label="Wczytuję trening" />
      <View style={[styles.close, { top: insets.top + space.xs, right: insets.right + space.xs }]}>
        <IconButton icon={XIcon} label={controlLabels.close} tone="dark" onPress={onClose} />
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  close: { position: 'absolute' },
});
