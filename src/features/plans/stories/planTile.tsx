import type { StoryModule } from '@melvoras/design/stories/format';
import { color, space } from '@melvoras/design/tokens';
import { ScrollView, StyleSheet, View } from 'react-native';
import { PlanTile } from '../components/PlanTile';
import type { Plan } from '../model/types';
import { samplePlan } from './samplePlans';

const planInProgress: Plan = { ...samplePlan('sila'), state: { kind: 'inProgress', day: 8, total: 14 } };
const finishedPlan: Plan = { ...samplePlan('spalanie'), state: { kind: 'done', date: '12.10' } };
const newPlan: Plan = { ...samplePlan('wyzwanie'), state: { kind: 'new' } };
const availablePlans: Plan[] = (['start', 'posladki'] as const).map((id) => ({
  ...samplePlan(id),
  state: { kind: 'available' },
}));

const SinglePlanTile = ({ plan }: { plan: Plan }) => (
  <View style={[styles.page, styles.content]}>
    <PlanTile plan={plan} />
  </View>
);

export const planTileStories: StoryModule = {
  default: {
    title: 'Ekrany/Kafelek planu/A',
    parameters: {
      layout: 'fullscreen',
      notes:
        'Wariant A po przeglądzie z 20.10: duża okładka 16:9, stan i rodzaj planu jako jasne plakietki na zdjęciu, a pod nim trenerka, tytuł i jedna linijka faktów.',
    },
  },
  InProgress: { name: 'W trakcie', render: () => <SinglePlanTile plan={planInProgress} /> },
  Done: { name: 'Ukończony', render: () => <SinglePlanTile plan={finishedPlan} /> },
  New: { name: 'Nowość', render: () => <SinglePlanTile plan={newPlan} /> },
  List: {
    name: 'Lista 4 kafelków',
    render: () => (
      <ScrollView style={styles.page} contentContainerStyle={styles.content}>
        {[planInProgress, ...availablePlans, newPlan].map((plan) => (
          <PlanTile key={plan.id} plan={plan} />
        ))}
      </ScrollView>
    ),
  },
};

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.surface.page },
  content: { gap: space.lg, padding: space.gutter, paddingTop: 2 * space.xxl },
});
