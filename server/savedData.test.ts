import { expect, it } from 'vitest';
import { startBackend } from './backend.ts';
import { createTemporaryFolder } from './savedData.ts';

it('keeps the data and sessions after a restart, and moves the dates of live trainings if the restart is on a later day', async () => {
  const folder = createTemporaryFolder();
  const sendRequest = async (
    backend: Awaited<ReturnType<typeof startBackend>>,
    path: string,
    body?: object,
    token?: string,
  ) => {
    const headers = { 'content-type': 'application/json', authorization: `Bearer ${token ?? backend.serviceKey}` };
    const requestOptions = body ? { method: 'POST', body: JSON.stringify(body) } : {};
    return (await backend.fetch(new Request(`http://localhost${path}`, { ...requestOptions, headers }))).json();
  };
  const LIVE_TRAINING_PATH = '/rest/v1/trainings?select=starts_at&id=eq.704';

  const firstBackend = await startBackend({ folder });
  await sendRequest(firstBackend, '/auth/v1/otp', { email: 'new@melvora.test' });
  const verificationRequest = { email: 'new@melvora.test', type: 'email', token: firstBackend.sentEmails[0]?.code };
  const session = await sendRequest(firstBackend, '/auth/v1/verify', verificationRequest);
  const [liveTrainingBefore] = await sendRequest(firstBackend, LIVE_TRAINING_PATH);
  await firstBackend.database.exec('update sample.clock set today = today - 3');
  await firstBackend.close();

  const secondBackend = await startBackend({ folder });
  const profile = await sendRequest(secondBackend, '/rest/v1/profiles?select=id', undefined, session.access_token);
  expect(profile).toEqual([{ id: session.user.id }]);
  const [liveTrainingAfter] = await sendRequest(secondBackend, LIVE_TRAINING_PATH);
  const threeDaysLater = new Date(liveTrainingBefore.starts_at);
  threeDaysLater.setDate(threeDaysLater.getDate() + 3); // This keeps the time of day, even if the clocks change.
  expect(new Date(liveTrainingAfter.starts_at)).toEqual(threeDaysLater);
  await secondBackend.close();

  // After `bad_jwt`, the app would not sign the user out.
  const freshBackend = await startBackend({ folder, isFresh: true });
  const authUser = await sendRequest(freshBackend, '/auth/v1/user', undefined, session.access_token);
  expect(authUser.error_code).toBe('user_not_found');
  await freshBackend.close();
});
