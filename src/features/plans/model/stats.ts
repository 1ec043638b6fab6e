import { capitalise } from './copy';
import type { PlanWeek, TrainingDayItem } from './types';

/** Counts the days and trainings of a plan. `next` is the next training, and `after` contains the two days after it. */
export function planStats(weeks: PlanWeek[]) {
  const planDays = weeks.flatMap((week) => week.items).filter((item) => item.type !== 'break');
  const trainings = planDays.filter((item): item is TrainingDayItem => item.type === 'training');
  const doneTrainingCount = trainings.filter(({ status }) => status === 'done').length;
  const unfinishedTrainings = trainings.filter(({ status }) => status === 'today' || status === 'upcoming');
  // After a challenge has ended, some live trainings might still have no recording. The next training is then the first
  // one that has a recording.
  const nextTraining =
    unfinishedTrainings.find(({ awaitsRecording }) => !awaitsRecording) ??
    unfinishedTrainings[0] ??
    (doneTrainingCount === 0 ? trainings[0] : undefined);
  const followingDays = nextTraining ? planDays.filter(({ day }) => day > nextTraining.day).slice(0, 2) : [];
  return {
    trainings,
    days: planDays.length,
    done: doneTrainingCount,
    left: trainings.length - doneTrainingCount,
    next: nextTraining,
    after: followingDays,
  };
}

/** Describes the equipment for a plan or a training. `label` is a short text, and `spoken` is for screen readers. */
export function equipmentBadgeOf(equipmentNames: string[]): { label: string; spoken: string } {
  const [firstEquipmentName] = equipmentNames;
  if (firstEquipmentName === undefined) return { label: 'Bez sprzętu', spoken: 'Bez sprzętu' };
  return {
    label: equipmentNames.length === 1 ? capitalise(firstEquipmentName) : `Sprzęt: ${equipmentNames.length}`,
    spoken: `Potrzebujesz: ${equipmentNames.join(', ').toLocaleLowerCase('pl')}`,
  };
}
