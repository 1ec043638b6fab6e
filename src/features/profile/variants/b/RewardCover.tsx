import { Heart, StatusPill, Text } from '@melvoras/design/kit';
import { FileTextIcon } from '@melvoras/design/kit/icons';
import { color, fontFamily, radius, scrim, space } from '@melvoras/design/tokens';
import type { ReactElement } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { profileCopy } from '../../model/copy';
import type { ProfileReward } from '../../model/types';

type PicturedReward = Pick<ProfileReward, 'kind' | 'title' | 'isNew'>;
type CoverPictureProps = { title: string; height: number };
type RewardCoverProps = { reward: PicturedReward; height?: number; style?: StyleProp<ViewStyle> };

/** A picture for a reward: the percentage for a discount code, a book for an e-book, or a page for an article. */
export const RewardCover = ({ reward: { kind, title, isNew }, height = 150, style }: RewardCoverProps) => (
  <View aria-hidden style={[styles.cover, { height }, style]}>
    {COVER_PICTURE_BY_KIND[kind]({ title, height })}
    {isNew && (
      <StatusPill tone="info" style={styles.pill}>
        {profileCopy.isNew}
      </StatusPill>
    )}
  </View>
);

const DiscountCover = ({ title, height }: CoverPictureProps) => (
  <View style={styles.discount}>
    <Text
      scale="fixed"
      tone="ink"
      style={[styles.number, { fontSize: Math.round(height * 0.36), lineHeight: Math.round(height * 0.42) }]}
    >
      {/\d+%/.exec(title)?.[0] ?? profileCopy.kindLabel.code}
    </Text>
    <Text variant="label" tone="ink" scale="chrome">
      {"Melvora's Fit"}
    </Text>
  </View>
);

function EbookCover({ title, height }: CoverPictureProps) {
  const bookHeight = height - 1.5 * space.lg;
  return (
    <View style={[styles.book, { width: bookHeight * 0.72, height: bookHeight }]}>
      <Heart size={22} color={color.accent} />
      <Text variant="label" tone="onBrand" scale="fixed" align="center" numberOfLines={3}>
        {title.replace(/^E-book /, '').replaceAll('"', '')}
      </Text>
    </View>
  );
}

const ArticleCover = () => (
  <View style={styles.page}>
    <FileTextIcon size={40} color={color.text.ink} />
  </View>
);

const COVER_PICTURE_BY_KIND: Record<PicturedReward['kind'], (props: CoverPictureProps) => ReactElement> = {
  code: DiscountCover,
  ebook: EbookCover,
  article: ArticleCover,
};

const styles = StyleSheet.create({
  cover: {
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.xl,
    overflow: 'hidden',
    backgroundColor: color.surface.celebrate,
  },
  pill: { position: 'absolute', top: space.sm, right: space.sm },
  discount: { alignItems: 'center' },
  number: { fontFamily: fontFamily.extraBold, letterSpacing: -1 },
  book: {
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xs,
    paddingHorizontal: space.xs,
    borderRadius: radius.sm,
    backgroundColor: color.surface.ink,
    shadowColor: scrim.ink,
    shadowOpacity: 0.25,
    shadowRadius: 10,
    shadowOffset: { width: 0, height: 6 },
    elevation: 6,
  },
  page: {
    alignItems: 'center',
    justifyContent: 'center',
    width: 88,
    height: 110,
    borderRadius: radius.sm,
    backgroundColor: color.surface.page,
  },
});
