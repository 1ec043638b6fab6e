import { expect, it } from 'vitest';
import { openTestBackend } from './testBackend.ts';

const { database } = await openTestBackend();

let users = 0;

/** What somebody has earned who trained at these times, as the clocks in Warsaw showed them. */
async function earnedBy(times: string[], memberSince = '2027-01-01') {
  users++;
  const her = `00000000-0000-4000-9000-${String(users).padStart(12, '0')}`;
  await database.query('insert into auth.users (id, created_at) values ($1, $2)', [her, memberSince]);
  await database.query(
    `with run as (
      insert into program_runs (user_id, program_id, activated_at) values ($1, 3, '2020-01-01') returning id
    )
    insert into training_completions
      select run.id, 1000 + number, time::timestamp at time zone 'Europe/Warsaw'
      from run, unnest($2::text[]) with ordinality as done (time, number)`,
    [her, times],
  );
  const { rows } = await database.query<{ slug: string }>('select slug from private.earned_badges($1)', [her]);
  return rows.map(({ slug }) => slug).sort();
}

/** At noon on so many days in a row. */
const daysFrom = (first: string, count: number) =>
  Array.from({ length: count }, (_, i) => {
    const day = new Date(`${first}T12:00:00Z`);
    day.setUTCDate(day.getUTCDate() + i);
    return `${day.toISOString().slice(0, 10)} 12:00`;
  });

// 5 October 2026 is a Monday; the clocks change on the 25th.
it.each([
  ['three days in a row', daysFrom('2026-10-05', 3), ['seria-3']],
  ['three days with one of rest', ['2026-10-05 12:00', '2026-10-06 12:00', '2026-10-08 12:00'], []],
  ['twice on one of two days', ['2026-10-05 08:00', '2026-10-05 19:00', '2026-10-06 12:00'], []],
  ['late and early around midnight', ['2026-10-05 21:59', '2026-10-06 07:00'], []],
  ['a week over the change of clocks', daysFrom('2026-10-20', 7), ['seria-3', 'seria-7', 'weekend']],
  ['before seven', ['2026-10-05 06:59'], ['ranny-ptaszek']],
  ['at ten in the evening', ['2026-10-05 22:00'], ['nocna-zmiana']],
  ['first on Sunday, then on Monday', ['2026-10-11 12:00', '2026-10-12 12:00'], []],
  ['after 13 days', ['2026-10-05 12:00', '2026-10-18 12:00'], []],
  ['after 14 days', ['2026-10-05 12:00', '2026-10-19 12:00'], ['powrot']],
  ['on New Year', ['2026-01-01 00:10'], ['nowy-rok', 'ranny-ptaszek']],
])('%s', async (_, times, badges) => {
  expect(await earnedBy(times)).toEqual(['pierwszy-trening', ...badges].sort());
});

it('a year with us needs no training', async () => {
  const ago = (days: number) => new Date(Date.now() - days * 24 * 3_600_000).toISOString();
  expect([await earnedBy([], ago(364)), await earnedBy([], ago(367))]).toEqual([[], ['rok-z-melvora']]);
});
