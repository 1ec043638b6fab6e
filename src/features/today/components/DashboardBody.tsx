import { CelebrationBlock, FIT_NAME_MIN_SCALE, SMALL_SCREEN_HEIGHT, useTextSize } from '@melvoras/design/kit';
import { space } from '@melvoras/design/tokens';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { dashboard as copy } from '../model/copy';
import type { TodayDashboard, TodayItem } from '../model/types';
import { PlanDayCard } from './PlanDayCard';
import { SectionTitle } from './SectionTitle';

type Props = {
  dashboard: TodayDashboard;
  /** Something above asks for her already, so no card leads. */
  calm: boolean;
  offline: boolean;
  onOpenItem?: (item: TodayItem) => void;
  onStartItem?: (item: TodayItem) => void;
};

/** The one card that leads: the next training, or on a day of rest the first plan. */
function leadingItem({ items, celebration }: TodayDashboard): TodayItem | undefined {
  const todo = items.find(({ status }) => status === 'todo');
  if (todo || celebration || items.some(({ status }) => status === 'done')) return todo;
  return items[0];
}

/** A card for each of her plans: first what today asks for, then what rests. */
export function DashboardBody({ dashboard, calm, offline, onOpenItem, onStartItem }: Props) {
  const { items, celebration } = dashboard;
  const { height } = useWindowDimensions();
  const { stacked } = useTextSize();
  const lead = calm ? undefined : leadingItem(dashboard);
  // A large picture must not push the start button out of sight.
  const hasRoom = lead?.status === 'rest' || (height >= SMALL_SCREEN_HEIGHT && !stacked && !celebration);
  const lists = [
    { title: copy.todayList, cards: items.filter(({ status }) => status !== 'rest') },
    { title: copy.restList, cards: items.filter(({ status }) => status === 'rest') },
  ];
  return (
    <View>
      {celebration && (
        <CelebrationBlock {...celebration} minimumFontScale={FIT_NAME_MIN_SCALE} style={styles.celebration} />
      )}
      {lists.map(
        ({ title, cards }) =>
          cards.length > 0 && (
            <View key={title}>
              <SectionTitle>{title}</SectionTitle>
              <View style={styles.cards}>
                {cards.map((item) => (
                  <PlanDayCard
                    key={item.planId}
                    item={item}
                    primary={item === lead}
                    pictured={item === lead && hasRoom}
                    offline={offline}
                    onOpen={onOpenItem && (() => onOpenItem(item))}
                    onStart={onStartItem && (() => onStartItem(item))}
                  />
                ))}
              </View>
            </View>
          ),
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  celebration: { marginTop: space.lg },
  cards: { gap: space.sm },
});
