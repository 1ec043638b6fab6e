import { Button, EmptyState, IconButton, Pressable, Skeleton, Text, useTextSize } from '@melvoras/design/kit';
import {
  ArrowLeftIcon,
  ChevronRightIcon,
  DumbbellIcon,
  FlameIcon,
  LeafIcon,
  SproutIcon,
  TargetIcon,
} from '@melvoras/design/kit/icons';
import { color, radius, size, space } from '@melvoras/design/tokens';
import { links, plansWord, plural, screens } from '@melvoras/design/words';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { TabDock, useListBottomPadding } from '@/features/tabs';
import { PullToRefresh } from '@/platform/PullToRefresh';
import { useHardwareBack } from '@/platform/useHardwareBack';
import { IconDisc } from './components/blocks';
import { CatalogFailure, type CatalogStatus, StaleStrip } from './components/CatalogStatus';
import { PlanTile } from './components/PlanTile';
import { ANSWERS, type Answer, type AnswerKey, answersFor, plansForAnswer } from './model/answers';
import type { Plan } from './model/types';

type PlanQuestionProps = CatalogStatus & {
  plans: Plan[];
  /** Null while the question is open. */
  answer: AnswerKey | null;
  dock?: boolean;
  onAnswer: (answer: AnswerKey | null) => void;
  onOpenPlan?: (planId: string) => void;
  onBack: () => void;
};

/** One question that leads to the plans that suit her. */
export function PlanQuestion(props: PlanQuestionProps) {
  const { plans, answer, dock, loading, offline, error, refreshing = false, onRefresh, onAnswer, onBack } = props;
  const { top } = useSafeAreaInsets();
  const bottom = useListBottomPadding(dock ? 'dock' : 'none');
  const chosen = ANSWERS.find(({ key }) => key === answer);

  useHardwareBack(() => {
    if (chosen) onAnswer(null);
    return chosen !== undefined;
  });

  return (
    <View style={[styles.screen, { paddingTop: top }]}>
      <ScrollView
        showsVerticalScrollIndicator={false}
        refreshControl={onRefresh && <PullToRefresh refreshing={refreshing} onRefresh={onRefresh} />}
        contentContainerStyle={[styles.content, { paddingBottom: bottom }]}
      >
        <IconButton
          icon={ArrowLeftIcon}
          label={chosen ? 'Wróć do pytania' : `Wróć do: ${screens.plans}`}
          onPress={chosen ? () => onAnswer(null) : onBack}
          style={styles.back}
        />
        {plans.length > 0 && <StaleStrip {...props} />}
        {loading ? (
          <Skeleton height={190} radius={radius.xl} heart />
        ) : (offline || error) && plans.length === 0 ? (
          <CatalogFailure {...props} />
        ) : chosen ? (
          <Results {...props} chosen={chosen} />
        ) : (
          <Question plans={plans} onAnswer={onAnswer} />
        )}
      </ScrollView>
      {dock && <TabDock active="plans" />}
    </View>
  );
}

function Results({ plans, chosen, onAnswer, onOpenPlan, onBack }: PlanQuestionProps & { chosen: Answer }) {
  const matches = plansForAnswer(plans, chosen.key);
  const fits = plural(matches.length, 'Pasuje', 'Pasują', 'Pasuje');
  return (
    <>
      <View style={styles.heading}>
        <Text variant="eyebrow" tone="accent">
          {chosen.title}
        </Text>
        <Text variant="title1" tone="ink" role="heading">
          {chosen.results}
        </Text>
        <Text tone="secondary">
          {`${fits} ${plansWord(matches.length)}. Otwórz plan, żeby zobaczyć jego dni, zanim rozpoczniesz.`}
        </Text>
      </View>
      <View style={styles.tiles}>
        {matches.map((plan) => (
          <PlanTile key={plan.id} plan={plan} onPress={onOpenPlan} />
        ))}
      </View>
      <Button variant="secondary" onPress={() => onAnswer(null)}>
        Zmień odpowiedź
      </Button>
      <Button variant="text" onPress={onBack} style={styles.all}>
        {links.showAllPlans}
      </Button>
    </>
  );
}

function Question({ plans, onAnswer }: Pick<PlanQuestionProps, 'plans' | 'onAnswer'>) {
  const offered = answersFor(plans);
  return (
    <>
      <View style={styles.heading}>
        <Text variant="title1" tone="ink" role="heading">
          {screens.planQuestion}
        </Text>
        <Text tone="secondary">Wybierz jedną odpowiedź. Pokażemy plany, które do niej pasują.</Text>
      </View>
      {offered.length === 0 && <EmptyState title="Nie ma jeszcze planów" message="Zajrzyj później." />}
      <View style={styles.answers}>
        {offered.map((answer) => (
          <AnswerRow key={answer.key} answer={answer} onPress={() => onAnswer(answer.key)} />
        ))}
      </View>
    </>
  );
}

const ANSWER_ICON = {
  start: SproutIcon,
  strength: DumbbellIcon,
  burn: FlameIcon,
  belly: TargetIcon,
  stretch: LeafIcon,
};

function AnswerRow({ answer, onPress }: { answer: Answer; onPress: () => void }) {
  const { key, title, detail } = answer;
  const { huge } = useTextSize();
  return (
    <Pressable
      role="button"
      aria-label={`${title}. ${detail}`}
      onPress={onPress}
      style={({ pressed }) => [styles.answer, pressed && styles.pressed]}
    >
      <IconDisc icon={ANSWER_ICON[key]} size={52} iconSize={28} />
      <View style={styles.texts}>
        <Text variant="headline">{title}</Text>
        <Text variant="callout" tone="secondary">
          {detail}
        </Text>
      </View>
      {/* Long words need its room. */}
      {!huge && <ChevronRightIcon size={size.icon} color={color.icon.inactive} />}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: color.surface.page },
  content: { paddingHorizontal: space.gutter, paddingTop: space.xs },
  // The arrow itself stands under the text around it.
  back: { marginLeft: -10, marginBottom: space.xs },
  heading: { gap: space.xs, marginBottom: space.lg },
  tiles: { gap: space.lg, marginBottom: space.xl },
  all: { marginTop: space.xs },
  answers: { gap: space.sm },
  answer: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    minHeight: 80,
    padding: space.sm,
    borderWidth: 1,
    borderColor: color.border.subtle,
    borderRadius: radius.lg,
  },
  pressed: { backgroundColor: color.surface.subtle },
  texts: { flex: 1 },
});
