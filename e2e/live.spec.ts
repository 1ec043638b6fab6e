import { controlLive, createLiveTraining, postWithServiceKey } from './liveTraining';
import { type Account, expect, type Page, setDevice, test } from './support';

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
/** The HTML page that describes a live training, or the one that follows its end. */
const contentFrame = (page: Page) => page.frameLocator('iframe[title="Trening na żywo"]');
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
  const { training } = await createLiveTraining(account, { startsInMinutes: -5 });
  await page.goto('/');
  await button(page, 'Dołącz do transmisji').tap();
  await expectLiveRoom(page, training);
  await button(page, 'Dołącz do transmisji').last().tap();
  await expect(button(page, 'Wstrzymaj transmisję')).toBeVisible();
  await expect.poll(() => countCompletedTrainings(account)).toBe(1);
  await controlLive(training, { end: true });
  await button(page, 'Zamknij').last().tap();
  await expectChallengeCelebration(page);
  expect(await countCompletedTrainings(account)).toBe(1);
});

test('the live room opens automatically at the end of the countdown', async ({ page, account }) => {
  const { training } = await createLiveTraining(account, { startsInMinutes: 0.1 });
  // On a slow machine, the live training may start before the page has loaded.
  await page.goto(`/training/detail/${training}`);
  await expectLiveRoom(page, training);
});

test('a live training that lasts longer than its challenge can still be joined, and counts', async ({
  page,
  account,
}) => {
  const { training } = await createLiveTraining(account, { startsInMinutes: -40, challengeHoursLeft: -0.1 });
  await page.goto(`/training/detail/${training}`);
  await expectLiveRoom(page, training);
  await expect.poll(() => countCompletedTrainings(account)).toBe(1);
});

test('a live training counts after the user has left it, and does not open automatically again', async ({
  page,
  account,
}) => {
  const { program, training } = await createLiveTraining(account, { startsInMinutes: -5 });
  await addTrainingForTomorrow(program);
  // The first badge of the user must not cover the screen.
  await page.route('**/rpc/my_unseen_awards', (route) => route.fulfill({ json: [] }));
  await page.goto('/');
  await button(page, 'Dołącz do transmisji').tap();
  await expectLiveRoom(page, training);
  await button(page, 'Wyjdź z transmisji').tap();
  await expect(page.getByText('Dzień zrobiony').first()).toBeVisible();
  expect(await countCompletedTrainings(account)).toBe(1);

  await page.goto(`/training/detail/${training}`);
  await expect(contentFrame(page).getByRole('heading')).toBeVisible();
  await button(page, 'Wróć do transmisji').tap();
  await expectLiveRoom(page, training);
});

test('leaving the last live training of a challenge shows the celebration and no error message', async ({
  page,
  account,
}) => {
  const { training } = await createLiveTraining(account, { startsInMinutes: -5 });
  await page.goto(`/training/detail/${training}`);
  await expectLiveRoom(page, training);
  await expect.poll(() => countCompletedTrainings(account)).toBe(1);
  await button(page, 'Wyjdź z transmisji').tap();
  await expectChallengeCelebration(page);
  expect(await page.getByText('Tego dnia nie ma już w planie.').count()).toBe(0);
});

test('after the Back button of the browser, the Today tab shows the live training as done', async ({
  page,
  account,
}) => {
  const { program, training } = await createLiveTraining(account, { startsInMinutes: -5 });
  await addTrainingForTomorrow(program);
  await page.route('**/rpc/my_unseen_awards', (route) => route.fulfill({ json: [] }));
  await page.goto('/');
  await button(page, 'Dołącz do transmisji').tap();
  await expectLiveRoom(page, training);
  await page.goBack();
  await expect(page.getByText('Dzień zrobiony').first()).toBeVisible();
});

test('saves a live training at the next start if the app was closed before it could be saved', async ({
  page,
  account,
  context,
}) => {
  const { training } = await createLiveTraining(account, { startsInMinutes: -5 });
  // `page.route` is not suitable here: when the page closes, the browser would send the requests that it holds back.
  await page.addInitScript(() => {
    const { fetch } = window;
    window.fetch = async (address, init) => {
      if (!String(address).endsWith('/mark_training_complete')) return fetch(address, init);
      window.name = 'tried';
      throw new TypeError('Failed to fetch');
    };
  });
  await page.goto(`/training/detail/${training}`);
  await expectLiveRoom(page, training);
  await page.waitForFunction(() => window.name === 'tried');
  await page.close();
  expect(await countCompletedTrainings(account)).toBe(0);

  const newPage = await context.newPage();
  await newPage.goto('/');
  await expectChallengeCelebration(newPage);
  expect(await countCompletedTrainings(account)).toBe(1);
});

test('a live room that was opened without a network loads when the network returns', async ({
  page,
  account,
  context,
}) => {
  await createLiveTraining(account, { startsInMinutes: 5 });
  const codeUrl = '**/laterScreens*';
  await page.route(codeUrl, (route) => route.abort());
  await page.goto('/');
  await expect(button(page, 'Dołącz do transmisji')).toBeVisible();
  await context.setOffline(true);
  await button(page, 'Dołącz do transmisji').tap();
  await expect(page.getByRole('heading', { name: 'Brak internetu' })).toBeVisible();
  await page.unroute(codeUrl);
  await context.setOffline(false);
  await expect(button(page, 'Wyjdź z transmisji')).toBeVisible();
});

test('a bar on the other tabs leads to the live training until the user hides it', async ({ page, account }) => {
  const { training } = await createLiveTraining(account, { startsInMinutes: -5 });
  const liveBar = button(page, 'Transmisja trwa - dołącz teraz');
  await page.goto('/plans');
  await expect(liveBar).toBeVisible();
  await page.getByRole('tab', { name: 'Dziś' }).tap();
  await expect(button(page, 'Dołącz do transmisji')).toBeVisible();
  await expect(liveBar).toBeHidden();
  await page.getByRole('tab', { name: 'Profil' }).tap();
  await button(page, 'Ukryj').tap();
  await expect(liveBar).toBeHidden();
  await page.reload();
  await expect(page.getByRole('tab', { name: 'Profil' })).toBeVisible();
  await expect(liveBar).toBeHidden();
  await page.goto(`/training/detail/${training}`);
  await expectLiveRoom(page, training);
});

for (const [clockError, hours] of [
  ['slow', -2],
  ['fast', 2],
] as const) {
  test(`the user can join a live training until its end when the clock of the device is ${clockError}`, async ({
    page,
    account,
  }) => {
    const { training } = await createLiveTraining(account, { startsInMinutes: -5 });
    await page.clock.install({ time: Date.now() + hours * 3_600_000 });
    await page.goto(`/training/detail/${training}`);
    await expectLiveRoom(page, training);
    await expect.poll(() => countCompletedTrainings(account)).toBe(1);
    await button(page, 'Dołącz do transmisji').tap();
    await expect(button(page, 'Wstrzymaj transmisję')).toBeVisible();
    await controlLive(training, { end: true });
    await button(page, 'Zamknij').last().tap();
    await expectChallengeCelebration(page);
  });
}

test('the user cannot join a live training that a moderator has ended early', async ({ page, account }) => {
  const { training } = await createLiveTraining(account, {
    startsInMinutes: -5,
    day: { live_end_html: '<h1>Do jutra!</h1>' },
  });
  await page.goto('/');
  await expect(button(page, 'Dołącz do transmisji')).toBeVisible();
  await controlLive(training, { end: true });
  await button(page, 'Dołącz do transmisji').tap();
  await expect(page.getByText('Ta transmisja już się zakończyła.').first()).toBeVisible();
  await page.goto(`/training/detail/${training}`);
  await expect(contentFrame(page).getByRole('heading', { name: 'Do jutra!' })).toBeVisible();
});

test('the HTML page of a live training cannot harm the app, and its links obey the rules of the app', async ({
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
  const { training } = await createLiveTraining(account, { startsInMinutes: 600, day: { live_html } });
  await setDevice(page, { linksFail: true });
  await page.goto(`/training/detail/${training}`);
  await expect(contentFrame(page).getByText(/^Za 0?9:59/)).toBeVisible();
  await contentFrame(page).getByRole('link', { name: 'Mata' }).tap();
  await expect(page.getByText('Nie udało się otworzyć linku.').first()).toBeVisible();
  await contentFrame(page).getByRole('link', { name: 'Sztuczka' }).tap();
  await contentFrame(page).getByRole('link', { name: 'Nadajemy' }).tap();
  await expect(page.getByText('Wejście na transmisję otworzy się 15 minut przed startem.').first()).toBeVisible();
  await expect(page).toHaveURL(`/training/detail/${training}`);
  await page.reload();
  await expect(contentFrame(page).getByRole('heading')).toBeVisible();
});
