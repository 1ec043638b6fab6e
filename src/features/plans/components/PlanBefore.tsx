import { Button, Text, useTextSize } from '@melvoras/design/kit';
import { CalendarDaysIcon, ClockIcon, DumbbellIcon, PersonStandingIcon, RepeatIcon } from '@melvoras/design/kit/icons';
import { actions, sections } from '@melvoras/design/words';
import { capitalise, joinChallenge, startNote } from '../model/copy';
import { planStats } from '../model/stats';
import type { PlanDetail } from '../model/types';
import { FactGrid, TrainerOnPhoto } from './blocks';
import { PlanDays } from './PlanDays';
import { PlanFrame } from './PlanFrame';
import type { PlanViewProps } from './planProps';
import { AboutSection, AllDaysRow } from './planSections';
import { RewardBlock } from './Reward';
import { Section } from './Section';
import { TrainerSection } from './TrainerSection';

/** The view of a plan before the start: it describes the plan and has the button to start it. */
export function PlanBefore(props: PlanViewProps<'before'>) {
  const { detail, progress, weeks, busy } = props;
  const { plan, reward, length } = detail;
  const [firstWeek] = weeks;
  const stats = planStats(weeks);
  const challenge = plan.state.kind === 'challenge' ? plan.state : undefined;
  const note = startNote(progress.plansInProgress, stats.trainings[0]?.minutes ?? 0, challenge, plan.challengeEnded);
  const { stacked } = useTextSize();
  const noteText = note.text !== '' && (
    <Text variant="callout" tone={note.full ? 'primary' : 'secondary'} align={stacked ? 'left' : 'center'}>
      {note.text}
    </Text>
  );
  return (
    <PlanFrame
      {...props}
      plan={plan}
      hero={{
        ratio: 0.55,
        smallRatio: 0.4,
        eyebrow: `${length} · ${plan.level}`,
        children: <TrainerOnPhoto trainer={plan.trainer} />,
      }}
      footer={
        <>
          {!stacked && noteText}
          <Button loading={busy} onPress={note.full ? () => props.onOverlay?.('limit') : props.onStart}>
            {challenge || plan.challengeEnded !== undefined ? joinChallenge : actions.startPlan}
          </Button>
        </>
      }
    >
      {/* With large text, the note would make the footer fill the screen. So it is part of the content. */}
      {stacked && noteText && <Section>{noteText}</Section>}
      <Section title={sections.mustKnow}>
        <FactGrid facts={getPlanFacts(detail)} />
      </Section>
      <AboutSection detail={detail} />
      {reward && (
        <Section title={sections.completionReward}>
          <RewardBlock title={capitalise(reward)} detail="Odblokujesz po ostatnim treningu planu." />
        </Section>
      )}
      {firstWeek && (
        <Section name="days" title={sections.week(firstWeek.number)}>
          <PlanDays weeks={[firstWeek]} weekTitles={false} onOpenDay={props.onOpenDay} />
          <AllDaysRow stats={stats} detail={detail} onOpenDays={props.onOpenDays} />
        </Section>
      )}
      <TrainerSection trainers={detail.trainers} />
    </PlanFrame>
  );
}

const getPlanFacts = ({ plan, length, perWeek, hasEquipment, equipmentLong }: PlanDetail) => [
  { icon: CalendarDaysIcon, label: length },
  ...(plan.duration ? [{ icon: ClockIcon, label: `Treningi po ${plan.duration.replace(' min', '\u00a0min')}` }] : []),
  { icon: RepeatIcon, label: capitalise(perWeek) },
  { icon: hasEquipment ? DumbbellIcon : PersonStandingIcon, label: equipmentLong },
];
