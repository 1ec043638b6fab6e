import { expect, it } from 'vitest';
import { rescheduleSampleLiveTraining } from './sampleLiveTraining.ts';
import { startTestBackend } from './testBackend.ts';

const { database, signIn } = await startTestBackend();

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
])('only reschedules the sample live training if necessary: it %s', async (_, columnUpdates, isRescheduled) => {
  await database.exec(`update trainings set ${columnUpdates} where id = 702`);
  expect(await rescheduleSampleLiveTraining(database)).toBe(isRescheduled);
  const { rows } = await database.query(`
    select live_ended_at, starts_at > now() + interval '9 minutes' as is_ahead from trainings where id = 702`);
  if (isRescheduled) expect(rows).toEqual([{ live_ended_at: null, is_ahead: true }]);
  expect(await rescheduleSampleLiveTraining(database)).toBe(false);
});

it('lets users take part again after the sample live training was rescheduled', async () => {
  const user = await signIn('again@melvora.test');
  const { data: planRun } = await user.rpc('activate_program', { p_program_id: 7 });
  const finishLiveTraining = async () => {
    await database.exec(`update trainings set starts_at = now() - interval '2 hours' where id = 702`);
    return user.rpc('mark_training_complete', { p_active_program_id: planRun.active_program_id, p_training_id: 702 });
  };
  const fetchCompletions = async () => (await user.from('training_completions').select('training_id')).data;
  expect((await finishLiveTraining()).error).toBeNull();
  expect(await fetchCompletions()).toEqual([{ training_id: 702 }]);
  await rescheduleSampleLiveTraining(database);
  expect(await fetchCompletions()).toEqual([]);
});
