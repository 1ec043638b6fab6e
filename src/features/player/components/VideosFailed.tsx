import { AccessibilityLiveRegion, Button, Text } from '@melvoras/design/kit';
import { color, space } from '@melvoras/design/tokens';
import { sections } from '@melvoras/design/words';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { videosFailedCopy } from '../model/copy';

type VideosFailedProps = {
  onRetry: () => void;
  /** Opens the list of parts, because the video of another part might still play. */
  onOpenParts?: () => void;
  onClose: () => void;
};

/** Shown when videos have failed to load. */
export function VideosFailed({ onRetry, onOpenParts, onClose }: VideosFailedProps) {
  const { width, height } = useWindowDimensions();
  const landscapeStyle = width > height && styles.side;
  return (
    <View style={[styles.column, landscapeStyle && styles.row]}>
      <AccessibilityLiveRegion style={landscapeStyle}>
        <Text color={color.live.text} align="center">
          {videosFailedCopy.message}
        </Text>
      </AccessibilityLiveRegion>
      <View style={[styles.buttons, landscapeStyle]}>
        <Button variant="onDark" onPress={onRetry}>
          {videosFailedCopy.retry}
        </Button>
        {onOpenParts && (
          <Button variant="onDarkOutline" onPress={onOpenParts}>
            {sections.trainingParts}
          </Button>
        )}
        <Button variant="onDarkOutline" onPress={onClose}>
          {videosFailedCopy.close}
        </Button>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  column: { width: '100%', maxWidth: 420, padding: space.lg, gap: space.lg },
  // In landscape orientation there is little height, so the buttons are next to the text.
  row: { flexDirection: 'row', alignItems: 'center', maxWidth: 720 },
  side: { flex: 1 },
  buttons: { gap: space.sm },
});
