import { expect, it } from 'vitest';
import { startTestBackend } from './testBackend.ts';

const { database } = await startTestBackend();

let userCount = 0;

/**
 * Returns the badges of a new user who has finished a training at each of these times. The times are in the time zone
 * of Warsaw.
 */
async function getBadgesFor(trainingTimes: string[], accountCreatedAt = '2027-01-01') {
  userCount++;
  const userId = `00000000-0000-4000-9000-${String(userCount).padStart(12, '0')}`;
  await database.query('insert into auth.users (id, created_at) values ($1, $2)', [userId, accountCreatedAt]);
  await database.query(
    `with run as (
      insert into program_runs (user_id, program_id, activated_at) values ($1, 3, '2020-01-01') returning id
    )
    insert into training_completions
      select run.id, 1000 + number, time::timestamp at time zone 'Europe/Warsaw'
      from run, unnest($2::text[]) with ordinality as done (time, number)`,
    [userId, trainingTimes],
  );
  const { rows } = await database.query<{ slug: string }>('select slug from private.earned_badges($1)', [userId]);
  return rows.map(({ slug }) => slug).sort();
}

/** Returns 12:00 on `count` consecutive days. */
const getConsecutiveNoons = (firstDay: string, count: number) =>
  Array.from({ length: count }, (_, i) => {
    const day = new Date(`${firstDay}T12:00:00Z`);
    day.setUTCDate(day.getUTCDate() + i);
    return `${day.toISOString().slice(0, 10)} 12:00`;
  });

// 5 October 2026 is a Monday. Summer time ends on 25 October.
it.each([
  ['on three consecutive days', getConsecutiveNoons('2026-10-05', 3), ['seria-3']],
  ['on three days with a rest day in between', ['2026-10-05 12:00', '2026-10-06 12:00', '2026-10-08 12:00'], []],
  ['twice on one day and once on the next', ['2026-10-05 08:00', '2026-10-05 19:00', '2026-10-06 12:00'], []],
  ['shortly before 22:00 and at 7:00 the next morning', ['2026-10-05 21:59', '2026-10-06 07:00'], []],
  [
    'on seven consecutive days, during which summer time ends',
    getConsecutiveNoons('2026-10-20', 7),
    ['seria-3', 'seria-7', 'weekend'],
  ],
  ['before 7:00', ['2026-10-05 06:59'], ['ranny-ptaszek']],
  ['at 22:00', ['2026-10-05 22:00'], ['nocna-zmiana']],
  ['on a Sunday and the next Monday', ['2026-10-11 12:00', '2026-10-12 12:00'], []],
  ['after a break of 13 days', ['2026-10-05 12:00', '2026-10-18 12:00'], []],
  ['after a break of 14 days', ['2026-10-05 12:00', '2026-10-19 12:00'], ['powrot']],
  ['on 1 January, shortly after midnight', ['2026-01-01 00:10'], ['nowy-rok', 'ranny-ptaszek']],
])('gives the expected badges for trainings %s', async (_, times, badges) => {
  expect(await getBadgesFor(times)).toEqual(['pierwszy-trening', ...badges].sort());
});

it('gives the badge for one year of membership even without a training', async () => {
  const getDaysAgo = (days: number) => new Date(Date.now() - days * 24 * 3_600_000).toISOString();
  expect([await getBadgesFor([], getDaysAgo(364)), await getBadgesFor([], getDaysAgo(367))]).toEqual([
    [],
    ['rok-z-melvora'],
  ]);
});
