import type { ActiveProgramView, Program, Training } from '@/data/records';

/** For tests: a run of the plan "Plan <id>" with the trainings "<id>1", "<id>2" …, each with its rest days after it. */
export function runOf(
  id: string,
  activatedAt: string,
  restDays: number[],
  { program, days = {} }: { program?: Partial<Program>; days?: Partial<Training> } = {},
): ActiveProgramView {
  const trainings = restDays.map((restDaysAfter, index) => ({
    id: `${id}${index + 1}`,
    title: `Dzień ${index + 1}`,
    order: index,
    dayType: 'workout',
    restDaysAfter,
    ...days,
  }));
  return {
    activeProgramId: `run-${id}`,
    program: { id, title: `Plan ${id}`, kind: 'standard', trainings, ...program } as Program,
    activatedAt: new Date(activatedAt).toISOString(),
    completedTrainingIds: [],
    completedTrainings: [],
  };
}
