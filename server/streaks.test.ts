// @vitest-environment node
import { expect, it } from 'vitest';
import type { Program, ProgramHistoryEntry, Training } from '@/data/records';
import { dayStreak } from '@/features/progress/model/streak';
import { seededRandom } from '@/features/tools/model/seededRandom';
import { addDays, dayKey, daysBetween, startOfDay } from '@/platform/calendar';
import { openTestBackend } from './testBackend.ts';

const { database } = await openTestBackend();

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
const { rows: trainings } = await database.query<Training & { programId: number }>(`
  select id::text, program_id as "programId", order_index as "order", rest_days_after as "restDaysAfter",
    starts_at as "startsAt"
  from trainings where program_id >= 50 order by order_index`);
const REMOVED = 99;
const plans = [50, 51, 52, 53, REMOVED].map((id) => {
  const days = trainings.filter(({ programId }) => programId === id);
  return { id, days, program: { kind: id === 52 ? 'challenge' : 'standard', trainings: days } as unknown as Program };
});

/** One or two plans, some left, some finished; each training on its day, or too early, too late, or never. */
function madeUpHistory(seed: number) {
  const random = seededRandom(seed);
  const upTo = (most: number) => Math.floor(random() * (most + 1));
  const slips = [0, 0.1, 0.5][upTo(2)] ?? 0;
  return plans
    .filter(() => random() < 0.35)
    .map(({ id, days, program }) => {
      const start = upTo(140);
      const left = random() < 0.3 ? upTo(start) : 0;
      const completedTrainings: ProgramHistoryEntry['completedTrainings'] = [];
      let next = start;
      for (const { id: trainingId, restDaysAfter, startsAt } of days) {
        const date = startsAt ? daysBetween(startsAt, today) : next;
        const day = date + (random() < slips ? upTo(2) - 1 : 0);
        if (day < left || (startsAt && (day > start || random() < slips))) continue;
        completedTrainings.push({ trainingId, completedAt: ago(day, random() * 24) });
        next = day - restDaysAfter - 1;
      }
      const isDone = days.length > 0 && completedTrainings.length === days.length;
      return {
        programId: String(id),
        program: id === REMOVED ? null : program,
        activatedAt: ago(start),
        deactivatedAt: !isDone && left ? ago(left) : null,
        completedAt: (isDone && random() < 0.8 && completedTrainings.at(-1)?.completedAt) || null,
        completedTrainings,
      } as ProgramHistoryEntry;
    });
}

/** The badges of somebody with this history, and the days on which she earned them. */
async function earnedWith(history: ProgramHistoryEntry[], seed: number) {
  const her = `00000000-0000-4000-9000-${String(seed).padStart(12, '0')}`;
  await database.query('insert into auth.users (id) values ($1)', [her]);
  for (const { programId, activatedAt, deactivatedAt, completedAt, completedTrainings } of history) {
    await database.query(
      `with run as (
        insert into program_runs (user_id, program_id, activated_at, deactivated_at, completed_at)
        values ($1, $2, $3, $4, $5) returning id
      )
      insert into training_completions
        select run.id, "trainingId", "completedAt"
        from run, jsonb_to_recordset($6) as done ("trainingId" bigint, "completedAt" timestamptz)`,
      [her, programId, activatedAt, deactivatedAt, completedAt, JSON.stringify(completedTrainings)],
    );
  }
  const { rows } = await database.query<{ slug: string; at: string }>(
    `select slug, at from private.earned_badges($1) where slug like 'seria-%' order by at`,
    [her],
  );
  return rows.map(({ slug, at }) => [slug, dayKey(at)]);
}

it('gives the badge for a streak on the day on which the flame showed it', async () => {
  let badges = 0;
  for (let seed = 1; seed <= 40; seed++) {
    const history = madeUpHistory(seed);
    const flames = Array.from({ length: 141 }, (_, i) => addDays(today, i - 140)).map((day) => ({
      day: dayKey(day),
      length: dayStreak(history, day.getTime()),
    }));
    const shown = [3, 7, 30, 100].flatMap((length) => {
      const first = flames.find((flame) => flame.length >= length);
      return first ? [[`seria-${length}`, first.day]] : [];
    });
    expect(await earnedWith(history, seed), `history ${seed}`).toEqual(shown);
    badges += shown.length;
  }
  expect(badges).toBeGreaterThan(40);
});
