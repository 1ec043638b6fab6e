import { controlLive, createLiveTraining } from './liveTraining';
import { type Account, expect, getButton, type Page, setDevice, test } from './support';
import { postWithServiceKey } from './tokens';

/** Returns the HTML page that describes a live training. After the training, this is its final page. */
const getContentFrame = (page: Page) => page.frameLocator('iframe[title="Trening na żywo"]');
const expectLiveRoom = (page: Page, trainingId: number) => expect(page).toHaveURL(`/training/live/${trainingId}`);
const expectChallengeCelebration = (page: Page) =>
  expect(page.getByRole('heading', { name: 'Wyzwanie ukończone!' })).toBeVisible();

const countCompletedTrainings = async (account: Account) => (await account.readRows('training_completions')).length;

/** Adds another training, so that the live training does not complete the challenge. */
const addTrainingForTomorrow = (programId: number) =>
  postWithServiceKey('/rest/v1/trainings', {
    program_id: programId,
    title: 'We własnym tempie',
    order_index: 2,
    starts_at: new Date(Date.now() + 24 * 3_600_000).toISOString(),
  });

test('the user joins a live training from the Today tab, and it completes the challenge', async ({ page, account }) => {
  const { training: trainingId } = await createLiveTraining(account, { startsInMinutes: -5 });
  await page.goto('/');
  await getButton(page, 'Dołącz do transmisji').tap();
  await expectLiveRoom(page, trainingId);
  await getButton(page, 'Dołącz do transmisji').last().tap();
  await expect(getButton(page, 'Wstrzymaj transmisję')).toBeVisible();
  await expect.poll(() => countCompletedTrainings(account)).toBe(1);
  await controlLive(trainingId, { end: true });
  await getButton(page, 'Zamknij').last().tap();
  await expectChallengeCelebration(page);
  expect(await countCompletedTrainings(account)).toBe(1);
});

test('the live room opens automatically at the end of the countdown', async ({ page, account }) => {
  const { training: trainingId } = await createLiveTraining(account, { startsInMinutes: 0.1 });
  // On a slow machine, the live training can start before the page has loaded.
  await page.goto(`/training/detail/${trainingId}`);
  await expectLiveRoom(page, trainingId);
});

test('a live training that lasts longer than its challenge can still be joined, and counts as completed', async ({
  page,
  account,
}) => {
  const { training: trainingId } = await createLiveTraining(account, {
    startsInMinutes: -40,
    challengeHoursLeft: -0.1,
  });
  await page.goto(`/training/detail/${trainingId}`);
  await expectLiveRoom(page, trainingId);
  await expect.poll(() => countCompletedTrainings(account)).toBe(1);
});

test('a live training counts as completed after the user has left it, and does not open automatically again', async ({
  page,
  account,
}) => {
  const { program: programId, training: trainingId } = await createLiveTraining(account, { startsInMinutes: -5 });
  await addTrainingForTomorrow(programId);
  // Otherwise, the user's first badge would cover the screen.
  await page.route('**/rpc/my_unseen_awards', (route) => route.fulfill({ json: [] }));
  await page.goto('/');
  await getButton(page, 'Dołącz do transmisji').tap();
  await expectLiveRoom(page, trainingId);
  await getButton(page, 'Wyjdź z transmisji').tap();
  await expect(page.getByText('Dzień zrobiony').first()).toBeVisible();
  expect(await countCompletedTrainings(account)).toBe(1);

  await page.goto(`/training/detail/${trainingId}`);
  await expect(getContentFrame(page).getByRole('heading')).toBeVisible();
  await getButton(page, 'Wróć do transmisji').tap();
  await expectLiveRoom(page, trainingId);
});

test('leaving the last live training of a challenge shows the celebration and no error message', async ({
  page,
  account,
}) => {
  const { training: trainingId } = await createLiveTraining(account, { startsInMinutes: -5 });
  await page.goto(`/training/detail/${trainingId}`);
  await expectLiveRoom(page, trainingId);
  await expect.poll(() => countCompletedTrainings(account)).toBe(1);
  await getButton(page, 'Wyjdź z transmisji').tap();
  await expectChallengeCelebration(page);
  expect(await page.getByText('Tego dnia nie ma już w planie.').count()).toBe(0);
});

test('after the Back button of the browser, the Today tab shows the live training as done', async ({
  page,
  account,
}) => {
  const { program: programId, training: trainingId } = await createLiveTraining(account, { startsInMinutes: -5 });
  await addTrainingForTomorrow(programId);
  await page.route('**/rpc/my_unseen_awards', (route) => route.fulfill({ json: [] }));
  await page.goto('/');
  await getButton(page, 'Dołącz do transmisji').tap();
  await expectLiveRoom(page, trainingId);
  await page.goBack();
  await expect(page.getByText('Dzień zrobiony').first()).toBeVisible();
});

test('saves a live training at the next start if the app was closed before it could be saved', async ({
  page,
  account,
  context,
}) => {
  const { training: trainingId } = await createLiveTraining(account, { startsInMinutes: -5 });
  // `page.route` is not suitable here, because the browser would still send a blocked request when the page closes.
  await page.addInitScript(() => {
    const { fetch } = window;
    window.fetch = async (requestUrl, requestOptions) => {
      if (!String(requestUrl).endsWith('/mark_training_complete')) return fetch(requestUrl, requestOptions);
      window.name = 'tried';
      throw new TypeError('Failed to fetch');
    };
  });
  await page.goto(`/training/detail/${trainingId}`);
  await expectLiveRoom(page, trainingId);
  await page.waitForFunction(() => window.name === 'tried');
  await page.close();
  expect(await countCompletedTrainings(account)).toBe(0);

  const pageAfterRestart = await context.newPage();
  await pageAfterRestart.goto('/');
  await expectChallengeCelebration(pageAfterRestart);
  expect(await countCompletedTrainings(account)).toBe(1);
});

test('a live room that was opened without a network loads when the network returns', async ({
  page,
  account,
  context,
}) => {
  await createLiveTraining(account, { startsInMinutes: 5 });
  const laterScreensUrl = '**/laterScreens*';
  await page.route(laterScreensUrl, (route) => route.abort());
  await page.goto('/');
  await expect(getButton(page, 'Dołącz do transmisji')).toBeVisible();
  await context.setOffline(true);
  await getButton(page, 'Dołącz do transmisji').tap();
  await expect(page.getByRole('heading', { name: 'Brak internetu' })).toBeVisible();
  await page.unroute(laterScreensUrl);
  await context.setOffline(false);
  await expect(getButton(page, 'Wyjdź z transmisji')).toBeVisible();
});

test('a bar on the other tabs leads to the live training until the user hides it', async ({ page, account }) => {
  const { training: trainingId } = await createLiveTraining(account, { startsInMinutes: -5 });
  const liveTrainingBar = getButton(page, 'Transmisja trwa - dołącz teraz');
  await page.goto('/plans');
  await expect(liveTrainingBar).toBeVisible();
  await page.getByRole('tab', { name: 'Dziś' }).tap();
  await expect(getButton(page, 'Dołącz do transmisji')).toBeVisible();
  await expect(liveTrainingBar).toBeHidden();
  await page.getByRole('tab', { name: 'Profil' }).tap();
  await getButton(page, 'Ukryj').tap();
  await expect(liveTrainingBar).toBeHidden();
  await page.reload();
  await expect(page.getByRole('tab', { name: 'Profil' })).toBeVisible();
  await expect(liveTrainingBar).toBeHidden();
  await page.goto(`/training/detail/${trainingId}`);
  await expectLiveRoom(page, trainingId);
});

for (const [clockError, clockOffsetHours] of [
  ['slow', -2],
  ['fast', 2],
] as const) {
  test(`the user can join a live training until its end when the clock of the device is ${clockError}`, async ({
    page,
    account,
  }) => {
    const { training: trainingId } = await createLiveTraining(account, { startsInMinutes: -5 });
    await page.clock.install({ time: Date.now() + clockOffsetHours * 3_600_000 });
    await page.goto(`/training/detail/${trainingId}`);
    await expectLiveRoom(page, trainingId);
    await expect.poll(() => countCompletedTrainings(account)).toBe(1);
    await getButton(page, 'Dołącz do transmisji').tap();
    await expect(getButton(page, 'Wstrzymaj transmisję')).toBeVisible();
    await controlLive(trainingId, { end: true });
    await getButton(page, 'Zamknij').last().tap();
    await expectChallengeCelebration(page);
  });
}

test('the user cannot join a live training that a moderator has ended early', async ({ page, account }) => {
  const { training: trainingId } = await createLiveTraining(account, {
    startsInMinutes: -5,
    day: { live_end_html: '<h1>Do jutra!</h1>' },
  });
  await page.goto('/');
  await expect(getButton(page, 'Dołącz do transmisji')).toBeVisible();
  await controlLive(trainingId, { end: true });
  await getButton(page, 'Dołącz do transmisji').tap();
  await expect(page.getByText('Ta transmisja już się zakończyła.').first()).toBeVisible();
  await page.goto(`/training/detail/${trainingId}`);
  await expect(getContentFrame(page).getByRole('heading', { name: 'Do jutra!' })).toBeVisible();
});

test('the HTML page of a live training cannot harm the app, and its links open only what the app allows', async ({
  page,
  account,
}) => {
  const live_html = `<h1>{{tytuł}}</h1><table><b><p class=tylko-przed>Za {{odliczanie}}
    <a href="https://example.com/mata" target=_blank>Mata</a> <a href="javascript:top.location='/plans'">Sztuczka</a>
    <a href="https://youtu.be/melvoraLive">Nadajemy</a>
    <script>
      for (const trick of [() => parent.localStorage.clear(), () => { top.location = '/plans'; }, () => open('/plans')])
        try { trick(); } catch {}
    </script><div`;
  const { training: trainingId } = await createLiveTraining(account, { startsInMinutes: 600, day: { live_html } });
  await setDevice(page, { linksFail: true });
  await page.goto(`/training/detail/${trainingId}`);
  await expect(getContentFrame(page).getByText(/^Za 0?9:59/)).toBeVisible();
  await getContentFrame(page).getByRole('link', { name: 'Mata' }).tap();
  await expect(page.getByText('Nie udało się otworzyć linku.').first()).toBeVisible();
  await getContentFrame(page).getByRole('link', { name: 'Sztuczka' }).tap();
  await getContentFrame(page).getByRole('link', { name: 'Nadajemy' }).tap();
  await expect(page.getByText('Wejście na transmisję otworzy się 15 minut przed startem.').first()).toBeVisible();
  await expect(page).toHaveURL(`/training/detail/${trainingId}`);
  await page.reload();
  await expect(getContentFrame(page).getByRole('heading')).toBeVisible();
});
