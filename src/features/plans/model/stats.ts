import { capitalise } from './copy';
import type { PlanWeek, TrainingDayItem } from './types';

/** Counts the days and trainings of a plan. `next` is the next training, `after` are the two days that follow it. */
export function planStats(weeks: PlanWeek[]) {
  const items = weeks.flatMap((week) => week.items).filter((item) => item.type !== 'break');
  const trainings = items.filter((item): item is TrainingDayItem => item.type === 'training');
  const done = trainings.filter(({ status }) => status === 'done').length;
  const unfinishedTrainings = trainings.filter(({ status }) => status === 'today' || status === 'upcoming');
  // After a challenge has ended, its first days may have no recording yet. Then a later day with a recording is next.
  const next =
    unfinishedTrainings.find(({ awaitsRecording }) => !awaitsRecording) ??
    unfinishedTrainings[0] ??
    (done === 0 ? trainings[0] : undefined);
  const after = next ? items.filter(({ day }) => day > next.day).slice(0, 2) : [];
  return { trainings, days: items.length, done, left: trainings.length - done, next, after };
}

/** Describes the equipment for a plan or a day: `label` is a short text, `spoken` is for the screen reader. */
export function equipmentBadgeOf(names: string[]): { label: string; spoken: string } {
  const [first] = names;
  if (first === undefined) return { label: 'Bez sprzętu', spoken: 'Bez sprzętu' };
  return {
    label: names.length === 1 ? capitalise(first) : `Sprzęt: ${names.length}`,
    spoken: `Potrzebujesz: ${names.join(', ').toLocaleLowerCase('pl')}`,
  };
}
