import { Pressable, Skeleton, SMALL_SCREEN_HEIGHT, Text } from '@melvoras/design/kit';
import { ChevronRightIcon } from '@melvoras/design/kit/icons';
import { Photo } from '@melvoras/design/kit/Photo';
import { color, motion, radius, size, space } from '@melvoras/design/tokens';
import { screens, sections } from '@melvoras/design/words';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { profileCopy } from '../../model/copy';
import type { ProfileStats } from '../../model/types';
import { profilePhotos } from '../../stories/photos';

type ProgressSummaryCardProps = { firstName: string; stats: ProfileStats; loading: boolean; onPress: () => void };

/** A photo with a sentence that says how many trainings and hours the user has done. Pressing it opens the list. */
export function ProgressSummaryCard({ firstName, stats, loading, onPress }: ProgressSummaryCardProps) {
  const { height } = useWindowDimensions();
  const summarySentence =
    stats.trainings === 0 ? profileCopy.statsSentenceEmpty(firstName) : profileCopy.statsSentence(firstName, stats);
  return (
    <Pressable
      role="button"
      aria-label={`${sections.behindYou}. ${summarySentence}`}
      onPress={onPress}
      style={({ pressed }) => [styles.card, pressed && styles.pressed]}
    >
      <Photo
        source={profilePhotos.sofa}
        contentPosition={{ top: '18%', left: '50%' }}
        style={{ aspectRatio: height < SMALL_SCREEN_HEIGHT ? 2.2 : 16 / 9 }}
      />
      <View style={styles.textColumn}>
        <Text variant="eyebrow" tone="accent">
          {sections.behindYou}
        </Text>
        {loading ? (
          <>
            <Skeleton width="90%" height={26} style={styles.skeleton} />
            <Skeleton width="60%" height={26} style={styles.skeleton} />
          </>
        ) : (
          <Text variant="title2" tone="ink">
            {summarySentence}
          </Text>
        )}
        <View style={styles.link}>
          <Text variant="headline" tone="link">
            {screens.yourTrainings}
          </Text>
          <ChevronRightIcon size={size.icon} color={color.text.link} />
        </View>
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  card: { borderRadius: radius.xl, overflow: 'hidden', backgroundColor: color.surface.brandSoft },
  pressed: { transform: [{ scale: motion.pressScale }] },
  textColumn: { gap: space.xs, padding: space.md, paddingBottom: space.lg },
  skeleton: { backgroundColor: color.surface.page },
  link: { flexDirection: 'row', alignItems: 'center', gap: space.xxs, marginTop: space.xxs },
});
