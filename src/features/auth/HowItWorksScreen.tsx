import {
  AccessibilityLiveRegion,
  Button,
  HeroPhoto,
  Screen,
  SMALL_SCREEN_HEIGHT,
  StatusPill,
  TabsPreview,
  Text,
} from '@melvoras/design/kit';
import type { ScreenScrollApi } from '@melvoras/design/kit/screenScroll';
import { color, space } from '@melvoras/design/tokens';
import { actions } from '@melvoras/design/words';
import { useEffect, useRef } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { TAB_BAR_ITEMS } from '@/features/tabs';
import { useLightStatusBar } from '@/platform/statusBar';
import { CornerButton } from './components/CornerButton';
import { HOW_IT_WORKS_COPY, HOW_IT_WORKS_PAGES } from './model/howItWorks';

type Props = {
  /** Index of the page, from 0. */
  page: number;
  /** True if the account was created just now. The first page then says so. */
  justSignedUp?: boolean;
  firstName?: string;
  onNext?: () => void;
  onSkip?: () => void;
  /** Set if the user reads the introduction again. It then has a close button instead of "Skip". */
  onClose?: () => void;
  /** True while the app saves that the introduction is finished. */
  isFinishing?: boolean;
};

const LAST_PAGE_INDEX = HOW_IT_WORKS_PAGES.length - 1;

/** Introduction for new users. Each of its three pages explains one of the tabs. */
export function HowItWorksScreen({
  page,
  justSignedUp = false,
  firstName,
  onNext,
  onSkip,
  onClose,
  isFinishing = false,
}: Props) {
  const isSmallScreen = useWindowDimensions().height < SMALL_SCREEN_HEIGHT;
  useLightStatusBar();
  const index = Math.min(Math.max(page, 0), LAST_PAGE_INDEX);
  const {
    tab,
    photo,
    photoFocus,
    ratio = 0.48,
    smallRatio = 0.42,
    title,
    text,
  } = HOW_IT_WORKS_PAGES[index] as (typeof HOW_IT_WORKS_PAGES)[number];
  const shouldShowWelcome = justSignedUp && index === 0;
  const scroll = useRef<ScreenScrollApi>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: scrolls to the top of each new page
  useEffect(() => scroll.current?.scrollToTop(), [index]);
  const lastPageButtonLabel = onClose ? actions.done : HOW_IT_WORKS_COPY.firstTraining;

  return (
    <Screen
      padded={false}
      edgeToEdge
      scrollApi={scroll}
      background={shouldShowWelcome ? color.surface.brandSoft : color.surface.page}
      footer={
        <Button loading={isFinishing} onPress={onNext}>
          {index === LAST_PAGE_INDEX ? lastPageButtonLabel : HOW_IT_WORKS_COPY.next}
        </Button>
      }
    >
      <HeroPhoto
        key={index}
        breathe
        source={photo}
        focus={photoFocus}
        ratio={ratio}
        smallRatio={smallRatio}
        pill={shouldShowWelcome && <StatusPill tone="success">{HOW_IT_WORKS_COPY.welcome(firstName)}</StatusPill>}
        eyebrow={HOW_IT_WORKS_COPY.counter(index + 1, HOW_IT_WORKS_PAGES.length)}
        title={HOW_IT_WORKS_COPY.title}
        titleVariant="title1"
        topRight={
          onClose ? (
            <CornerButton icon label="Zamknij" onPress={onClose} />
          ) : (
            index < LAST_PAGE_INDEX && <CornerButton label={HOW_IT_WORKS_COPY.skip} onPress={onSkip} />
          )
        }
      />
      <View style={[styles.body, isSmallScreen && styles.smallBody]}>
        {/* The focus of the screen reader stays on the button, so the new text must be read automatically. */}
        <AccessibilityLiveRegion style={styles.texts}>
          <Text variant="title2" role="heading">
            {title}
          </Text>
          <Text>{text}</Text>
        </AccessibilityLiveRegion>
        <TabsPreview
          items={TAB_BAR_ITEMS}
          active={tab}
          circleActive
          style={shouldShowWelcome && styles.tabsOnBrandBackground}
        />
      </View>
    </Screen>
  );
}

const styles = StyleSheet.create({
  body: { gap: space.lg, paddingTop: space.lg, paddingHorizontal: space.gutter },
  smallBody: { gap: space.md, paddingTop: space.md },
  texts: { gap: space.xs },
  tabsOnBrandBackground: { backgroundColor: color.surface.page },
});
