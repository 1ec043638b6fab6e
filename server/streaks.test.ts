// @vitest-environment node
import { expect, it } from 'vitest';
import { mapProgramDetail } from '@/data/mapProgram';
import type { PlanRunRow } from '@/data/planRuns';
import type { ProgramHistoryEntry } from '@/data/records';
import { dayStreak } from '@/features/progress/model/streak';
import { seededRandom } from '@/features/tools/model/seededRandom';
import { addDays, dayKey, daysBetween, startOfDay } from '@/platform/calendar';
import { openTestBackend, type TestClient } from './testBackend.ts';

const { database, signIn } = await openTestBackend();

const today = startOfDay(Date.now());
/** A time on that day, but never one that is still to come. */
const ago = (days: number, hour = 0) =>
  new Date(Math.min(addDays(today, -days).getTime() + hour * 3_600_000, Date.now() - 60_000)).toISOString();

// A plan with uneven rests, one without any, a challenge with gaps that ended a month ago, a plan without trainings.
await database.exec(`
  insert into programs (id, title, kind, category_id, trainer_id) values
    (50, 'Z przerwami', 'standard', 1, 1), (51, 'Codziennie', 'standard', 1, 1),
    (52, 'Wyzwanie', 'challenge', 6, 1), (53, 'Pusty', 'standard', 1, 1);
  insert into trainings (program_id, title, order_index, rest_days_after, starts_at)
    select 50, 'Dzień', day, (day * 3 + 2) % 4, null::timestamptz from generate_series(1, 12) day
    union all select 51, 'Dzień', day, 0, null from generate_series(1, 120) day
    union all
      select 52, 'Dzień', day, 0, date_trunc('day', now()) + interval '18 hours' - (93 - 3 * day) * interval '1 day'
      from generate_series(1, 20) day;
`);
const REMOVED = 99;
type Day = { id: number; program_id: number; rest: number; starts_at: string | null };
const { rows: days } = await database.query<Day>(
  'select id, program_id, rest_days_after as rest, starts_at from trainings order by order_index',
);

/** One or two plans, some left, some finished; each training on its day, or too early, too late, or never. */
async function trainFor(userId: string, seed: number) {
  const random = seededRandom(seed);
  const upTo = (most: number) => Math.floor(random() * (most + 1));
  const slips = [0, 0.1, 0.5][upTo(2)] ?? 0;
  for (const program of [50, 51, 52, 53, REMOVED].filter(() => random() < 0.35)) {
    const start = upTo(140);
    const left = random() < 0.3 ? upTo(start) : 0;
    const trainings = days.filter(({ program_id }) => program_id === program);
    const done: { id: number; at: string }[] = [];
    let next = start;
    for (const { id, rest, starts_at } of trainings) {
      const date = starts_at ? daysBetween(starts_at, today) : next;
      const day = date + (random() < slips ? upTo(2) - 1 : 0);
      if (day < left || (starts_at && (day > start || random() < slips))) continue;
      done.push({ id, at: ago(day, random() * 24) });
      next = day - rest - 1;
    }
    const isFinished = trainings.length > 0 && done.length === trainings.length;
    const { rows } = await database.query<{ id: number }>(
      `insert into program_runs (user_id, program_id, activated_at, deactivated_at, completed_at)
        values ($1, $2, $3, $4, $5) returning id`,
      [
        userId,
        program,
        ago(start),
        !isFinished && left ? ago(left) : null,
        isFinished && random() < 0.8 ? done.at(-1)?.at : null,
      ],
    );
    for (const { id, at } of done) {
      await database.query('insert into training_completions values ($1, $2, $3)', [rows[0]?.id, id, at]);
    }
  }
}

async function historyOf(her: TestClient): Promise<ProgramHistoryEntry[]> {
  const { data } = await her.from('v_active_programs').select('*').overrideTypes<PlanRunRow[], { merge: false }>();
  return (data ?? []).map((row) => {
    const completedTrainings = row.completed_trainings.map((done) => ({
      trainingId: String(done.training_id),
      completedAt: done.completed_at,
    }));
    return {
      activeProgramId: String(row.id),
      programId: String(row.program_id),
      activatedAt: row.activated_at ?? '',
      deactivatedAt: row.deactivated_at,
      completedAt: row.completed_at,
      completedTrainings,
      completedTrainingIds: completedTrainings.map(({ trainingId }) => trainingId),
      program: row.program && mapProgramDetail(row.program),
    };
  });
}

it('gives the badge for a streak on the day on which the flame showed it', async () => {
  let badges = 0;
  for (let seed = 1; seed <= 30; seed++) {
    const her = await signIn(`streak-${seed}@melvora.test`);
    await trainFor(her.userId, seed);
    const history = await historyOf(her);
    const flames = Array.from({ length: 141 }, (_, i) => addDays(today, i - 140)).map((day) => ({
      day: dayKey(day),
      length: dayStreak(history, day.getTime()),
    }));
    const shown = [3, 7, 30, 100].flatMap((length) => {
      const first = flames.find((flame) => flame.length >= length);
      return first ? [[`seria-${length}`, first.day]] : [];
    });

    await her.rpc('evaluate_my_awards');
    const { rows } = await database.query<{ slug: string; awarded_at: string }>(
      `select slug, awarded_at from user_awards join badges on badges.id = target_id
        where user_id = $1 and kind = 'badge' and slug like 'seria-%' order by badges.id`,
      [her.userId],
    );
    expect(
      rows.map(({ slug, awarded_at }) => [slug, dayKey(awarded_at)]),
      `history ${seed}`,
    ).toEqual(shown);
    badges += rows.length;
  }
  expect(badges).toBeGreaterThan(30);
});
