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

type HowItWorksScreenProps = {
  /** Index of the page, from 0. */
  page: number;
  /** True if the user has just created their account. The first page then confirms this. */
  justSignedUp?: boolean;
  firstName?: string;
  onNext?: () => void;
  onSkip?: () => void;
  /** Only set if the user has opened the introduction again. A close button then replaces the "Skip" button. */
  onClose?: () => void;
  /** True while the app saves that the user has finished the introduction. */
  isFinishing?: boolean;
};

const LAST_PAGE_INDEX = HOW_IT_WORKS_PAGES.length - 1;

/** An introduction for new users. Each of its three pages explains one of the tabs. */
export function HowItWorksScreen({
  page,
  justSignedUp = false,
  firstName,
  onNext,
  onSkip,
  onClose,
  isFinishing = false,
}: HowItWorksScreenProps) {
  const isSmallScreen = useWindowDimensions().height < SMALL_SCREEN_HEIGHT;
  useLightStatusBar();
  const pageIndex = Math.min(Math.max(page, 0), LAST_PAGE_INDEX);
  const {
    tab,
    photo,
    photoFocus,
    ratio = 0.48,
    smallRatio = 0.42,
    title,
    text,
  } = HOW_IT_WORKS_PAGES[pageIndex] as (typeof HOW_IT_WORKS_PAGES)[number];
  const shouldShowWelcome = justSignedUp && pageIndex === 0;
  const screenScrollRef = useRef<ScreenScrollApi>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: scrolls to the top of each new page
  useEffect(() => screenScrollRef.current?.scrollToTop(), [pageIndex]);
  const lastPageButtonLabel = onClose ? actions.done : HOW_IT_WORKS_COPY.firstTraining;

  return (
    <Screen
      padded={false}
      edgeToEdge
      scrollApi={screenScrollRef}
      background={shouldShowWelcome ? color.surface.brandSoft : color.surface.page}
      footer={
        <Button loading={isFinishing} onPress={onNext}>
          {pageIndex === LAST_PAGE_INDEX ? lastPageButtonLabel : HOW_IT_WORKS_COPY.next}
        </Button>
      }
    >
      <HeroPhoto
        key={pageIndex}
        breathe
        source={photo}
        focus={photoFocus}
        ratio={ratio}
        smallRatio={smallRatio}
        pill={shouldShowWelcome && <StatusPill tone="success">{HOW_IT_WORKS_COPY.welcome(firstName)}</StatusPill>}
        eyebrow={HOW_IT_WORKS_COPY.counter(pageIndex + 1, HOW_IT_WORKS_PAGES.length)}
        title={HOW_IT_WORKS_COPY.title}
        titleVariant="title1"
        topRight={
          onClose ? (
            <CornerButton icon label="Zamknij" onPress={onClose} />
          ) : (
            pageIndex < LAST_PAGE_INDEX && <CornerButton label={HOW_IT_WORKS_COPY.skip} onPress={onSkip} />
          )
        }
      />
      <View style={[styles.body, isSmallScreen && styles.smallBody]}>
        {/* The screen reader's focus stays on the button, so the new text has to be announced automatically. */}
        <AccessibilityLiveRegion style={styles.pageText}>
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
  pageText: { gap: space.xs },
  tabsOnBrandBackground: { backgroundColor: color.surface.page },
});
