import { Button, PhotoBadge, Pressable, SMALL_SCREEN_HEIGHT, Text } from '@melvoras/design/kit';
import { CheckIcon, MoonIcon } from '@melvoras/design/kit/icons';
import { Photo } from '@melvoras/design/kit/Photo';
import { color, motion, radius, size, space } from '@melvoras/design/tokens';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { dashboard as copy } from '../model/copy';
import type { TodayItem } from '../model/types';
import { LookButton } from './LookButton';

type Props = {
  item: TodayItem;
  /** The one card that today is about: its picture is large, and its button leads. */
  primary?: boolean;
  offline?: boolean;
  onOpen?: () => void;
  onStart?: () => void;
};

/** What one plan asks of her today. */
export function PlanDayCard({ item, primary = false, offline = false, onOpen, onStart = onOpen }: Props) {
  const { height } = useWindowDimensions();
  const { planTitle, cover, banner, status, title, detail } = item;
  const wide = primary ? banner : undefined;
  const isRest = status === 'rest';
  const label = isRest ? [title, copy.restSpoken, detail] : [planTitle, title, detail];
  return (
    <View style={[styles.card, status === 'done' && styles.done]}>
      <Pressable
        role="button"
        aria-label={label.join('. ')}
        disabled={!onOpen}
        onPress={onOpen}
        style={({ pressed }) => [primary ? styles.lead : styles.row, pressed && styles.pressed]}
      >
        <View
          style={[
            styles.picture,
            primary ? styles.large : styles.small,
            primary && height < SMALL_SCREEN_HEIGHT && styles.low,
          ]}
        >
          <Photo
            source={wide ?? cover}
            contentPosition={wide ? 'center' : { top: '15%', left: '50%' }}
            transition={motion.duration.base}
            style={StyleSheet.absoluteFill}
          />
          {isRest &&
            (primary ? (
              <PhotoBadge tone="white" icon={MoonIcon} style={styles.badge}>
                {copy.restSpoken}
              </PhotoBadge>
            ) : (
              <View style={[StyleSheet.absoluteFill, styles.rest]}>
                <MoonIcon size={size.icon} color={color.text.onBrand} />
              </View>
            ))}
        </View>
        <View aria-hidden style={[styles.texts, primary && styles.leadTexts]}>
          {!isRest && (
            <Text variant="footnote" tone="secondary" numberOfLines={1}>
              {planTitle}
            </Text>
          )}
          <Text variant={primary ? 'title2' : 'headline'} tone="ink" numberOfLines={2}>
            {title}
          </Text>
          <Text variant="callout" tone={status === 'done' ? 'success' : 'secondary'}>
            {detail}
          </Text>
        </View>
        {!isRest && !primary && (
          <View style={[styles.marker, status === 'done' && styles.doneMarker]}>
            {status === 'done' && <CheckIcon size={16} color={color.text.onBrand} strokeWidth={3} />}
          </View>
        )}
      </Pressable>
      {status === 'todo' && (
        <View style={styles.action}>
          {offline ? (
            <LookButton explained={primary} onPress={onOpen} />
          ) : (
            <Button variant={primary ? 'primary' : 'secondary'} onPress={onStart}>
              {copy.start}
            </Button>
          )}
        </View>
      )}
    </View>
  );
}

const MARKER = 24;

const styles = StyleSheet.create({
  card: { overflow: 'hidden', borderRadius: radius.xl, backgroundColor: color.surface.subtle },
  done: { opacity: 0.92 },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.sm, padding: space.md },
  lead: { paddingBottom: space.md },
  pressed: { opacity: 0.7 },
  picture: { overflow: 'hidden', backgroundColor: color.surface.sunken },
  small: { width: 56, height: 56, borderRadius: radius.md },
  large: { aspectRatio: 16 / 9 },
  // So that the button under it stays in sight.
  low: { aspectRatio: 16 / 7 },
  badge: { position: 'absolute', top: space.sm, left: space.sm },
  rest: { alignItems: 'center', justifyContent: 'center', backgroundColor: color.surface.restScrim },
  texts: { flex: 1, gap: 2 },
  leadTexts: { paddingHorizontal: space.md, paddingTop: space.md },
  marker: {
    width: MARKER,
    height: MARKER,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 2,
    borderColor: color.action.bg,
    borderRadius: MARKER / 2,
  },
  doneMarker: { borderWidth: 0, backgroundColor: color.success.fg },
  action: { marginHorizontal: space.md, marginBottom: space.md },
});
