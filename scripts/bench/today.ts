import { buildDashboard } from '@/features/today/model/dashboard';
import { plan, run } from '@/features/today/model/testRuns';

const DAY_MS = 86_400_000;

/**
 * Creates a user's plan runs: five active ones, and one finished run for every two weeks of the last three years.
 * Returns a function that calculates the Today tab from them.
 */
export function createDashboardCalculation(now: number) {
  const restDays = Array.from({ length: 14 }, (_, day) => day % 3);
  const createPlanRun = (name: string, daysAgo: number, completedTrainingCount: number) => {
    const completions = Array.from({ length: completedTrainingCount }, (_, day) => [
      `t${day + 1}`,
      new Date(now - (daysAgo - day) * DAY_MS).toISOString(),
    ]);
    return run(
      plan(name, ...restDays),
      new Date(now - daysAgo * DAY_MS).toISOString(),
      Object.fromEntries(completions),
    );
  };
  const activeRuns = Array.from({ length: 5 }, (_, index) => createPlanRun(`active-${index}`, 6, 4));
  const finishedRuns = Array.from({ length: 78 }, (_, index) => ({
    ...createPlanRun(`past-${index}`, (index + 1) * 14, 14),
    programId: `past-${index}`,
    deactivatedAt: null,
    completedAt: new Date(now - index * 14 * DAY_MS).toISOString(),
  }));
  return () => buildDashboard(activeRuns, now, undefined, finishedRuns);
}
