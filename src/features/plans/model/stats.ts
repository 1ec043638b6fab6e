import { capitalised } from './copy';
import type { PlanWeek, TrainingDayItem } from './types';

/** What a plan's list of days adds up to, and where she goes on. */
export function planStats(weeks: PlanWeek[]) {
  const items = weeks.flatMap((week) => week.items).filter((item) => item.type !== 'break');
  const trainings = items.filter((item): item is TrainingDayItem => item.type === 'training');
  const done = trainings.filter(({ status }) => status === 'done').length;
  const open = trainings.filter(({ status }) => status === 'today' || status === 'upcoming');
  // After a challenge its first days may still wait for their recordings while a later one can be done.
  const next =
    open.find(({ awaitsRecording }) => !awaitsRecording) ?? open[0] ?? (done === 0 ? trainings[0] : undefined);
  const after = next ? items.filter(({ day }) => day > next.day).slice(0, 2) : [];
  return { trainings, days: items.length, done, left: trainings.length - done, next, after };
}

/** What she needs for a plan or a day: a short text and the one for the screen reader. */
export function equipmentBadgeOf(names: string[]): { label: string; spoken: string } {
  const [first] = names;
  if (first === undefined) return { label: 'Bez sprzętu', spoken: 'Bez sprzętu' };
  return {
    label: names.length === 1 ? capitalised(first) : `Sprzęt: ${names.length}`,
    spoken: `Potrzebujesz: ${names.join(', ').toLocaleLowerCase('pl')}`,
  };
}
