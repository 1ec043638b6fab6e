import { expect, it } from 'vitest';
import { startBackend } from './backend.ts';
import { temporaryFolder } from './savedData.ts';

it('keeps data and sessions between starts, and moves the live days along on a later day', async () => {
  const folder = temporaryFolder();
  const ask = async (
    backend: Awaited<ReturnType<typeof startBackend>>,
    path: string,
    body?: object,
    token?: string,
  ) => {
    const headers = { 'content-type': 'application/json', authorization: `Bearer ${token ?? backend.serviceKey}` };
    const init = body ? { method: 'POST', body: JSON.stringify(body) } : {};
    return (await backend.fetch(new Request(`http://localhost${path}`, { ...init, headers }))).json();
  };
  const LIVE_DAY = '/rest/v1/trainings?select=starts_at&id=eq.704';

  const first = await startBackend({ folder });
  await ask(first, '/auth/v1/otp', { email: 'new@melvora.test' });
  const code = { email: 'new@melvora.test', type: 'email', token: first.mails[0]?.code };
  const session = await ask(first, '/auth/v1/verify', code);
  const [before] = await ask(first, LIVE_DAY);
  await first.database.exec('update sample.clock set today = today - 3');
  await first.close();

  const second = await startBackend({ folder });
  const profile = await ask(second, '/rest/v1/profiles?select=id', undefined, session.access_token);
  expect(profile).toEqual([{ id: session.user.id }]);
  const [after] = await ask(second, LIVE_DAY);
  const threeDaysLater = new Date(before.starts_at);
  threeDaysLater.setDate(threeDaysLater.getDate() + 3); // at the same hour, also when the clocks change
  expect(new Date(after.starts_at)).toEqual(threeDaysLater);
  await second.close();
});
