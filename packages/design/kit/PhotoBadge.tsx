import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { color, radius, space } from '../tokens';
import { CalendarDaysIcon, CheckIcon, GiftIcon, type IconComponent, RadioIcon, SparklesIcon } from './icons';
import { Text } from './Text';

export const PHOTO_BADGE = {
  /** The smallest height, and the width of a badge without words. */
  height: 28,
  icon: 16,
  iconStroke: 2.25,
  dot: 8,
};

type Look = { bg: string; fg: string; dot: string; icon?: string; border?: string };

const { badge, live } = color;
const TONE = {
  glass: { bg: color.surface.glass, fg: color.text.onBrand, dot: live.bg, border: color.border.glass },
  light: { bg: color.info.bg, fg: color.info.onBg, dot: live.bg },
  progress: { bg: badge.progressBg, fg: badge.progressFg, dot: badge.progressFg },
  done: { bg: badge.doneBg, fg: badge.doneFg, dot: badge.doneFg },
  challenge: { bg: badge.challengeBg, fg: badge.challengeFg, dot: badge.challengeFg },
  live: { bg: badge.liveBg, fg: badge.liveFg, dot: badge.liveFg },
  new: { bg: badge.newBg, fg: badge.newFg, dot: live.bg, icon: badge.newIcon },
  white: { bg: color.surface.onPhoto, fg: badge.onPhotoFg, dot: live.bg },
} satisfies Record<string, Look>;

export type PhotoBadgeTone = keyof typeof TONE;

/** What a badge can say about a plan. */
type PlanBadge = 'inProgress' | 'done' | 'challenge' | 'new' | 'reward';

export const PLAN_BADGE_ICON: Record<PlanBadge, IconComponent> = {
  inProgress: CalendarDaysIcon,
  done: CheckIcon,
  challenge: RadioIcon,
  new: SparklesIcon,
  reward: GiftIcon,
};

export const PLAN_BADGE_TONE: Record<PlanBadge, PhotoBadgeTone> = {
  inProgress: 'progress',
  done: 'done',
  challenge: 'challenge',
  new: 'new',
  reward: 'white',
};

type Props = {
  /** Without words the badge is a round icon and needs an `accessibilityLabel`. */
  children?: string;
  icon?: IconComponent;
  /** A small round dot before the icon and the words. */
  dot?: boolean;
  tone?: PhotoBadgeTone;
  /** Replaces the words when spoken. */
  accessibilityLabel?: string;
  style?: StyleProp<ViewStyle>;
};

/** A badge laid over a photo. Never a button. */
export function PhotoBadge({ children, icon: Icon, dot, tone = 'glass', accessibilityLabel, style }: Props) {
  const look: Look = TONE[tone];
  return (
    <View
      accessible
      role="group"
      aria-label={accessibilityLabel ?? children}
      style={[
        styles.badge,
        { backgroundColor: look.bg },
        look.border && { borderWidth: StyleSheet.hairlineWidth, borderColor: look.border },
        !children && styles.iconOnly,
        style,
      ]}
    >
      {dot && <View style={[styles.dot, { backgroundColor: look.dot }]} />}
      {Icon && <Icon size={PHOTO_BADGE.icon} strokeWidth={PHOTO_BADGE.iconStroke} color={look.icon ?? look.fg} />}
      {children ? (
        <Text variant="label" color={look.fg} scale="chrome" numberOfLines={2} style={styles.text}>
          {children}
        </Text>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  badge: {
    flexShrink: 1,
    maxWidth: '100%',
    alignSelf: 'flex-start',
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xxs,
    minHeight: PHOTO_BADGE.height,
    paddingHorizontal: space.sm - 2,
    paddingVertical: space.xxs,
    borderRadius: radius.pill,
    overflow: 'hidden',
  },
  iconOnly: { width: PHOTO_BADGE.height, paddingHorizontal: 0, justifyContent: 'center' },
  dot: { width: PHOTO_BADGE.dot, height: PHOTO_BADGE.dot, borderRadius: PHOTO_BADGE.dot / 2 },
  text: { flexShrink: 1 },
});
