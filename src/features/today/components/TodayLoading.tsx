import { ErrorState, Skeleton, SMALL_SCREEN_HEIGHT } from '@melvoras/design/kit';
import { radius, space } from '@melvoras/design/tokens';
import { StyleSheet, useWindowDimensions, View } from 'react-native';

type Props = { offline: boolean; refreshing: boolean; onRefresh?: () => void };

/** The outline of the large card: never a word about plans before they are known. */
export function TodayLoading({ offline, refreshing, onRefresh }: Props) {
  const { height } = useWindowDimensions();
  const share = height < SMALL_SCREEN_HEIGHT ? 0.44 : 0.4;
  return (
    <View>
      <Skeleton heart height={Math.round(height * share)} radius={0} />
      {offline ? (
        <ErrorState variant="offline" busy={refreshing} onRetry={onRefresh} />
      ) : (
        <View style={styles.lines}>
          <Skeleton height={56} radius={radius.lg} />
          <Skeleton width="60%" height={22} />
          <Skeleton width="90%" />
          <Skeleton width="80%" />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  lines: { gap: space.md, paddingHorizontal: space.gutter, paddingTop: space.lg },
});
