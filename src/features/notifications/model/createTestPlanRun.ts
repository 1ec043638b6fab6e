import type { ActiveProgramView, Program, Training } from '@/data/records';

/**
 * Creates a plan run for unit tests. The plan has the title "Plan <id>", and its trainings have the ids "<id>1",
 * "<id>2" and so on. `restDays` contains the number of rest days after each training. `program` and `days` override
 * properties of the plan and of all its trainings.
 */
export function createTestPlanRun(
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
