import { buildDashboard } from '@/features/today/model/dashboard';
import { plan, run } from '@/features/today/model/testRuns';

const DAY = 86_400_000;

/** Five plans in progress, and a finished one for every two weeks of three years. */
export function todayFromThreeYears(now: number) {
  const rests = Array.from({ length: 14 }, (_, day) => day % 3);
  const started = (name: string, daysAgo: number, trainings: number) => {
    const done = Array.from({ length: trainings }, (_, day) => [
      `t${day + 1}`,
      new Date(now - (daysAgo - day) * DAY).toISOString(),
    ]);
    return run(plan(name, ...rests), new Date(now - daysAgo * DAY).toISOString(), Object.fromEntries(done));
  };
  const runs = Array.from({ length: 5 }, (_, place) => started(`active-${place}`, 6, 4));
  const history = Array.from({ length: 78 }, (_, place) => ({
    ...started(`past-${place}`, (place + 1) * 14, 14),
    programId: `past-${place}`,
    deactivatedAt: null,
    completedAt: new Date(now - place * 14 * DAY).toISOString(),
  }));
  return () => buildDashboard(runs, now, undefined, history);
}
