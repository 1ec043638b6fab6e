import { expect, it } from 'vitest';
import { rescheduleSampleLive } from './sampleLive.ts';
import { openTestBackend } from './testBackend.ts';

const { database, signIn } = await openTestBackend();

it.each([
  ['starts in 10 minutes', `starts_at = now() + interval '10 minutes'`, false],
  ['is running', `starts_at = now() - interval '59 minutes'`, false],
  ['ended a minute ago', `starts_at = now() - interval '61 minutes'`, false],
  ['ended three minutes ago', `starts_at = now() - interval '63 minutes'`, true],
  [
    'was ended early by a moderator three minutes ago',
    `starts_at = now() - interval '9 minutes', live_ended_at = now() - interval '3 minutes'`,
    true,
  ],
  ['starts in three hours', `starts_at = now() + interval '3 hours'`, true],
])('gives the sample live a new time only when necessary: it %s', async (_, columns, isRescheduled) => {
  await database.exec(`update trainings set ${columns} where id = 702`);
  expect(await rescheduleSampleLive(database)).toBe(isRescheduled);
  const { rows } = await database.query(`
    select live_ended_at, starts_at > now() + interval '9 minutes' as is_ahead from trainings where id = 702`);
  if (isRescheduled) expect(rows).toEqual([{ live_ended_at: null, is_ahead: true }]);
  expect(await rescheduleSampleLive(database)).toBe(false);
});

it('lets users take part again after the sample live has got a new time', async () => {
  const user = await signIn('again@melvora.test');
  const { data: run } = await user.rpc('activate_program', { p_program_id: 7 });
  const finishLive = async () => {
    await database.exec(`update trainings set starts_at = now() - interval '2 hours' where id = 702`);
    return user.rpc('mark_training_complete', { p_active_program_id: run.active_program_id, p_training_id: 702 });
  };
  const fetchCompletions = async () => (await user.from('training_completions').select('training_id')).data;
  expect((await finishLive()).error).toBeNull();
  expect(await fetchCompletions()).toEqual([{ training_id: 702 }]);
  await rescheduleSampleLive(database);
  expect(await fetchCompletions()).toEqual([]);
});
