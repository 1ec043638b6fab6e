import {
  expect,
  getButton,
  getHeading,
  loseResponse,
  type Page,
  startTraining,
  startTrainingInPlayer,
  test,
} from './support';

const SAVE_TRAINING_URL = '**/rpc/mark_training_complete';

const expectCelebration = (page: Page, dayText: string, planProgressText: string) =>
  Promise.all([
    expect(getHeading(page, 'Brawo, Ania!')).toBeVisible(),
    expect(page.getByText(`${dayText} zrobiony ✓`).last()).toBeVisible(),
    expect(page.getByRole('progressbar', { name: planProgressText })).toBeVisible(),
  ]);

/** In each test, the user's next training is day 1 of a plan with six trainings. */
test.beforeEach(({ account }) => account.setPlanHistory({ plan: 2, started: 0 }));

test('the user completes the training of the day, and the Today tab shows it as done', async ({ page }) => {
  await page.goto('/');
  await page.getByText('Dzień 1 z 14 · Obudź pośladki').tap();
  await expect(page.getByText('Dziś · Dzień 1 z 14')).toBeVisible();
  await startTraining(page);
  await expect(page).toHaveURL(/\/training\/201\?from=detail$/);
  await page.keyboard.press('Escape');
  await getButton(page, 'Zaznacz jako ukończony').tap();
  await expectCelebration(page, 'Dzień 1 z 14', '1 z 6 treningów');
  await getButton(page, 'Gotowe').tap();
  await expect(page.getByText('Pośladki 14 dni: dzień 1 z 14 zrobiony ✓')).toBeVisible();
});

test('a training of a plan that the user has not started offers to start this plan', async ({ page }) => {
  await page.goto('/training/detail/101');
  await getButton(page, 'Rozpocznij ten plan').tap();
  await getButton(page, 'Rozpoczynamy').tap();
  await expect(getHeading(page, 'Plan "Pierwsze kroki" jest Twój')).toBeVisible();
  await getButton(page, 'Rozpoczynamy').last().tap();
  await expect(page.getByText('Dziś · Dzień 1 z 8')).toBeVisible();
  await page.getByRole('button', { name: 'Część 2' }).tap();
  await expect(page).toHaveURL('/training/101?from=detail&start=1');
});

test('a later training offers the next one of the plan, and does not count if it is done as an extra training', async ({
  page,
}) => {
  await page.goto('/training/detail/203');
  await getButton(page, 'Dzień 1 · Obudź pośladki. Następny w planie. Plan pójdzie dalej.').tap();
  await expect(page).toHaveURL('/training/detail/201');
  await page.goto('/training/complete/203?extra=1');
  await expect(page.getByText('W planie czeka Dzień 1 · 20 min')).toBeVisible();
  await expect(page.getByRole('progressbar', { name: '0 z 6 treningów' })).toBeVisible();
});

test('describes a training without a network, and returns to the Today tab if the training no longer exists', async ({
  page,
  context,
}) => {
  await page.goto('/training/detail/201');
  await expect(getButton(page, 'Rozpocznij trening')).toBeEnabled();
  await context.setOffline(true);
  await expect(page.getByText('Bez internetu nie odtworzymy treningu. Trening poczeka.')).toBeVisible();
  await expect(getButton(page, 'Rozpocznij trening')).toBeDisabled();
  await context.setOffline(false);
  await expect(getButton(page, 'Rozpocznij trening')).toBeEnabled();
  await page.goto('/training/detail/9999');
  await expect(page.getByText('Tego dnia nie ma już w planie.').first()).toBeVisible();
  await expect(page).toHaveURL('/');
});

test('the last training of a plan opens the screen of the completed plan', async ({ page, account }) => {
  await account.setPlanHistory({ plan: 6, started: 1, done: [[601, 1]] });
  await page.goto('/training/complete/602');
  await expect(getHeading(page, 'Plan ukończony!')).toBeVisible();
});

test('the user can return to the plan from a training that cannot be saved, even if a URL has opened it', async ({
  page,
}) => {
  await page.goto('/training/complete/101');
  // This heading appears when the plan has loaded. Until then, the button leads to the Today tab.
  await expect(getHeading(page, 'Plan nie jest już aktywny')).toBeVisible();
  await getButton(page, 'Wróć do planu').tap();
  await getButton(page, 'Wyjdź bez zapisu').tap();
  await expect(getHeading(page, 'Pierwsze kroki')).toBeVisible();
  await getButton(page, 'Wróć').tap();
  await expect(getHeading(page, 'Na dziś')).toBeVisible();
});

test('shows the celebration even if the response to the save request was lost', async ({ page }) => {
  await page.route(SAVE_TRAINING_URL, loseResponse, { times: 1 });
  await page.goto('/training/complete/201');
  await expectCelebration(page, 'Dzień 1 z 14', '1 z 6 treningów');
});

test('counts the training once if the user tries again after several lost responses', async ({ page }) => {
  await page.route(SAVE_TRAINING_URL, loseResponse, { times: 3 });
  await page.goto('/training/complete/201');
  await expect(getHeading(page, 'Trening skończony')).toBeVisible();
  await getButton(page, 'Spróbuj ponownie').dblclick();
  await expectCelebration(page, 'Dzień 1 z 14', '1 z 6 treningów');
});

test('shows no celebration without a network, and saves the training when the network returns', async ({
  page,
  context,
}) => {
  await page.goto('/training/201');
  await startTrainingInPlayer(page);
  await page.keyboard.press('Escape');
  await context.setOffline(true);
  await getButton(page, 'Zaznacz jako ukończony').tap();
  await expect(getHeading(page, 'Trening skończony')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(page.getByText('Jeśli wyjdziesz, ten trening nie zostanie zaliczony w planie.')).toBeVisible();
  await page.getByRole('dialog').getByRole('button', { name: 'Spróbuj ponownie' }).tap();
  await expect(getHeading(page, 'Trening skończony')).toBeVisible();
  await context.setOffline(false);
  await expectCelebration(page, 'Dzień 1 z 14', '1 z 6 treningów');
});

test('saves a training at the next start if the app was closed during the save request', async ({ page, context }) => {
  await page.route(SAVE_TRAINING_URL, () => {});
  await page.goto('/training/complete/201');
  await expect(getHeading(page, 'Zapisuję trening...')).toBeVisible();
  await page.close();
  const pageAfterRestart = await context.newPage();
  const saveResponse = pageAfterRestart.waitForResponse(SAVE_TRAINING_URL);
  await pageAfterRestart.goto('/');
  expect((await saveResponse).ok()).toBe(true);
  await expect(pageAfterRestart.getByText('Pośladki 14 dni: dzień 1 z 14 zrobiony ✓')).toBeVisible();
});

test('shows the completed plan at the next start if its last training could not be saved before', async ({
  page,
  context,
  account,
}) => {
  await account.setPlanHistory({ plan: 6, started: 1, done: [[601, 1]] });
  await page.route(SAVE_TRAINING_URL, () => {});
  await page.goto('/training/complete/602');
  await expect(getHeading(page, 'Zapisuję trening...')).toBeVisible();
  await page.close();
  const pageAfterRestart = await context.newPage();
  await pageAfterRestart.goto('/');
  await expect(getHeading(pageAfterRestart, 'Plan ukończony!')).toBeVisible();
  await pageAfterRestart.keyboard.press('Escape');
  await expect(pageAfterRestart).toHaveURL('/');
});

test('does not save a training later if the user has left it without saving', async ({ page, context }) => {
  await page.route(SAVE_TRAINING_URL, (route) => route.abort());
  await page.goto('/training/complete/201');
  await expect(getHeading(page, 'Trening skończony')).toBeVisible();
  await page.keyboard.press('Escape');
  await getButton(page, 'Wyjdź bez zapisu').tap();
  await expect(page).toHaveURL('/');
  await page.close();
  const pageAfterRestart = await context.newPage();
  const saveRequests: string[] = [];
  pageAfterRestart.on('request', (request) =>
    saveRequests.push(...(request.url().match(/mark_training_complete/) ?? [])),
  );
  await pageAfterRestart.goto('/');
  await expect(getButton(pageAfterRestart, 'Rozpocznij trening')).toBeVisible();
  expect(saveRequests).toEqual([]);
});
