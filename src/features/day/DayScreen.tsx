import { SMALL_SCREEN_HEIGHT, StatusStrip, Text, useTextSize } from '@melvoras/design/kit';
import { GiftIcon } from '@melvoras/design/kit/icons';
import { color, size, space } from '@melvoras/design/tokens';
import { type ComponentProps, useRef } from 'react';
import { type LayoutChangeEvent, StyleSheet, useWindowDimensions, View } from 'react-native';
import Animated, { useAnimatedRef, useScrollOffset } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { BackOverPhoto } from './components/BackOverPhoto';
import { DayHeader, PHOTO_RATIO } from './components/DayHeader';
import { DayLoading } from './components/DayLoading';
import { DayParts } from './components/DayParts';
import { Section } from './components/Section';
import { SoftCard } from './components/SoftCard';
import { StartButtons } from './components/StartButtons';
import { StatusBackdrop, TOP_BAR } from './components/StatusBackdrop';
import { TrainerWords } from './components/TrainerWords';
import { WhichTraining } from './components/WhichTraining';
import { BEFORE_START, OFFLINE_BAR, stateCopy } from './model/copy';
import type { DayInfo } from './model/types';

type ContentProps = ComponentProps<typeof StartButtons> & {
  info: DayInfo;
  /** Stable keys of the parts, in their order. */
  partIds?: string[];
  firstName?: string;
  /** What shows first; the top by default. */
  scrollTo?: 'parts';
  partsLayout?: 'list' | 'tiles';
};

type Props = ContentProps & { loading?: boolean; onBack?: () => void };

/** One day of a plan: what awaits her, and the one button that starts it. */
export function DayScreen({ loading = false, onBack, ...content }: Props) {
  const { height } = useWindowDimensions();
  const small = height < SMALL_SCREEN_HEIGHT;
  const photoHeight = Math.round(height * (small ? PHOTO_RATIO.small : PHOTO_RATIO.normal));
  return (
    <View style={styles.screen}>
      <BackOverPhoto onPress={onBack} />
      {loading ? (
        <DayLoading photoHeight={photoHeight} />
      ) : (
        <Content {...content} small={small} photoHeight={photoHeight} />
      )}
    </View>
  );
}

function Content({
  small,
  photoHeight,
  partIds,
  firstName = '',
  scrollTo,
  partsLayout = 'list',
  ...props
}: ContentProps & { small: boolean; photoHeight: number }) {
  const { info, state, primaryDisabledHint, onStart, onSecondary } = props;
  const { top } = useSafeAreaInsets();
  const { stacked } = useTextSize();
  const scrollView = useAnimatedRef<Animated.ScrollView>();
  const offset = useScrollOffset(scrollView);
  const jumpedTo = useRef(0);

  const done = state.kind === 'done';
  const canStart = state.kind !== 'offline' && !primaryDisabledHint;
  const pillPlace = small && done ? 'none' : small && !stacked ? 'corner' : 'badges';

  /** Follows the parts until she scrolls by herself. */
  const jumpToParts = ({ nativeEvent }: LayoutChangeEvent) => {
    if (offset.value !== jumpedTo.current) return;
    jumpedTo.current = Math.round(nativeEvent.layout.y - top - TOP_BAR - space.xs);
    scrollView.current?.scrollTo({ y: jumpedTo.current, animated: false });
  };

  return (
    <>
      <Animated.ScrollView
        ref={scrollView}
        scrollEventThrottle={16}
        showsVerticalScrollIndicator={false}
        contentContainerStyle={styles.content}
      >
        <DayHeader info={info} state={state} pillPlace={pillPlace} factsBelow={small || stacked} />
        {state.kind === 'offline' && (
          <Section>
            <StatusStrip tone="offline">{OFFLINE_BAR}</StatusStrip>
          </Section>
        )}
        {state.kind === 'outOfOrder' && canStart && (
          <Section>
            <WhichTraining info={info} state={state} onWaiting={onSecondary} onThisDay={() => onStart?.()} />
          </Section>
        )}
        {state.kind === 'lastDay' && (
          <Section>
            <SoftCard style={styles.reward}>
              <GiftIcon size={size.icon} color={color.icon.action} />
              <Text variant="headline" tone="ink" style={styles.rewardText}>
                {stateCopy(state).sentence}
              </Text>
            </SoftCard>
          </Section>
        )}
        <TrainerWords info={info} state={state} firstName={firstName} />
        <DayParts
          info={info}
          state={state}
          ids={partIds}
          layout={partsLayout}
          onPress={canStart ? onStart : undefined}
          onLayout={scrollTo && jumpToParts}
        />
        {!done && (
          <Section title={BEFORE_START.title}>
            <View style={styles.hints}>
              {BEFORE_START.items.map((item) => (
                <Text key={item} variant="callout" tone="secondary">{`- ${item}`}</Text>
              ))}
            </View>
          </Section>
        )}
      </Animated.ScrollView>
      <StatusBackdrop offset={offset} start={photoHeight - top - TOP_BAR} title={info.focus} />
      <StartButtons {...props} />
    </>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: color.surface.page },
  content: { gap: space.lg, paddingBottom: space.xl },
  reward: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  rewardText: { flex: 1 },
  hints: { gap: space.xxs },
});
