import { expect, it } from 'vitest';
import { renewSampleLive } from './sampleLive.ts';
import { openTestBackend } from './testBackend.ts';

const { database, signIn } = await openTestBackend();

it.each([
  ['about to begin', `starts_at = now() + interval '10 minutes'`, false],
  ['on', `starts_at = now() - interval '59 minutes'`, false],
  ['just over', `starts_at = now() - interval '61 minutes'`, false],
  ['long over', `starts_at = now() - interval '63 minutes'`, true],
  ['ended early', `starts_at = now() - interval '9 minutes', live_ended_at = now() - interval '3 minutes'`, true],
  ['still hours away', `starts_at = now() + interval '3 hours'`, true],
])('a sample live that is %s', async (_, times, isRenewed) => {
  await database.exec(`update trainings set ${times} where id = 702`);
  expect(await renewSampleLive(database)).toBe(isRenewed);
  const { rows } = await database.query(`
    select live_ended_at, starts_at > now() + interval '9 minutes' as is_ahead from trainings where id = 702`);
  if (isRenewed) expect(rows).toEqual([{ live_ended_at: null, is_ahead: true }]);
  expect(await renewSampleLive(database)).toBe(false);
});

it('can be taken part in again', async () => {
  const her = await signIn('again@melvora.test');
  const { data: run } = await her.rpc('activate_program', { p_program_id: 7 });
  const takePart = async () => {
    await database.exec(`update trainings set starts_at = now() - interval '2 hours' where id = 702`);
    return her.rpc('mark_training_complete', { p_active_program_id: run.active_program_id, p_training_id: 702 });
  };
  const dayOf = async () => (await her.from('training_completions').select('training_id')).data;
  expect((await takePart()).error).toBeNull();
  expect(await dayOf()).toEqual([{ training_id: 702 }]);
  await renewSampleLive(database);
  expect(await dayOf()).toEqual([]);
});
