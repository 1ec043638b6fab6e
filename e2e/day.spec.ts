import { beginTraining, expect, loseAnswer, type Page, startTraining, test } from './support';

const SAVE = '**/rpc/mark_training_complete';

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
const heading = (page: Page, name: string | RegExp) => page.getByRole('heading', { name });

const celebrates = (page: Page, day: string, trainings: string) =>
  Promise.all([
    expect(heading(page, 'Brawo, Ania!')).toBeVisible(),
    expect(page.getByText(`${day} zrobiony ✓`).last()).toBeVisible(),
    expect(page.getByRole('progressbar', { name: trainings })).toBeVisible(),
  ]);

/** Day 1 of a plan with six trainings waits for her. */
test.beforeEach(({ her }) => her.hasHistory({ plan: 2, started: 0 }));

test('from Today through the training to the celebration, and Today moves on', async ({ page }) => {
  await page.goto('/');
  await page.getByText('Dzień 1 z 14 · Obudź pośladki').tap();
  await expect(page.getByText('Dziś · Dzień 1 z 14')).toBeVisible();
  await startTraining(page);
  await expect(page).toHaveURL(/\/training\/201\?from=detail$/);
  await page.keyboard.press('Escape');
  await button(page, 'Zaznacz jako ukończony').tap();
  await celebrates(page, 'Dzień 1 z 14', '1 z 6 treningów');
  await button(page, 'Gotowe').tap();
  await expect(page.getByText('Pośladki 14 dni: dzień 1 z 14 zrobiony ✓')).toBeVisible();
});

test('a day of a plan that is not hers starts the plan first', async ({ page }) => {
  await page.goto('/training/detail/101');
  await button(page, 'Rozpocznij ten plan').tap();
  await button(page, 'Rozpoczynamy').tap();
  await expect(heading(page, 'Plan "Pierwsze kroki" jest Twój')).toBeVisible();
  await button(page, 'Rozpoczynamy').last().tap();
  await expect(page.getByText('Dziś · Dzień 1 z 8')).toBeVisible();
  await page.getByRole('button', { name: 'Część 2' }).tap();
  await expect(page).toHaveURL('/training/101?from=detail&start=1');
});

test('before a later day she chooses, and the plan waits for its own', async ({ page }) => {
  await page.goto('/training/detail/203');
  await button(page, 'Dzień 1 · Obudź pośladki. Następny w planie. Plan pójdzie dalej.').tap();
  await expect(page).toHaveURL('/training/detail/201');
  await page.goto('/training/complete/203?extra=1');
  await expect(page.getByText('W planie czeka Dzień 1 · 20 min')).toBeVisible();
  await expect(page.getByRole('progressbar', { name: '0 z 6 treningów' })).toBeVisible();
});

test('without a network a day can be read, and one that is gone leads back to Today', async ({ page, context }) => {
  await page.goto('/training/detail/201');
  await expect(button(page, 'Rozpocznij trening')).toBeEnabled();
  await context.setOffline(true);
  await expect(page.getByText('Bez internetu nie odtworzymy treningu. Trening poczeka.')).toBeVisible();
  await expect(button(page, 'Rozpocznij trening')).toBeDisabled();
  await context.setOffline(false);
  await expect(button(page, 'Rozpocznij trening')).toBeEnabled();
  await page.goto('/training/detail/9999');
  await expect(page.getByText('Tego dnia nie ma już w planie.').first()).toBeVisible();
  await expect(page).toHaveURL('/');
});

test('the last training leads to the finale of the plan', async ({ page, her }) => {
  await her.hasHistory({ plan: 6, started: 1, done: [[601, 1]] });
  await page.goto('/training/complete/602');
  await expect(heading(page, 'Plan ukończony!')).toBeVisible();
});

test('a training that cannot be saved leads back to its plan, also from an address', async ({ page }) => {
  await page.goto('/training/complete/101');
  await expect(heading(page, 'Plan nie jest już aktywny')).toBeVisible(); // before, the way back leads to Today
  await button(page, 'Wróć do planu').tap();
  await button(page, 'Wyjdź bez zapisu').tap();
  await expect(heading(page, 'Pierwsze kroki')).toBeVisible();
  await button(page, 'Wróć').tap();
  await expect(heading(page, 'Na dziś')).toBeVisible();
});

test('a lost answer is no failure', async ({ page }) => {
  await page.route(SAVE, loseAnswer, { times: 1 });
  await page.goto('/training/complete/201');
  await celebrates(page, 'Dzień 1 z 14', '1 z 6 treningów');
});

test('when every answer is lost she tries again, and the training counts once', async ({ page }) => {
  await page.route(SAVE, loseAnswer, { times: 3 });
  await page.goto('/training/complete/201');
  await expect(heading(page, 'Trening skończony')).toBeVisible();
  await button(page, 'Spróbuj ponownie').dblclick();
  await celebrates(page, 'Dzień 1 z 14', '1 z 6 treningów');
});

test('without a network nothing is praised, and the training is saved when it is back', async ({ page, context }) => {
  await page.goto('/training/201');
  await beginTraining(page);
  await page.keyboard.press('Escape');
  await context.setOffline(true);
  await button(page, 'Zaznacz jako ukończony').tap();
  await expect(heading(page, 'Trening skończony')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(page.getByText('Jeśli wyjdziesz, ten trening nie zostanie zaliczony w planie.')).toBeVisible();
  await page.getByRole('dialog').getByRole('button', { name: 'Spróbuj ponownie' }).tap();
  await expect(heading(page, 'Trening skończony')).toBeVisible();
  await context.setOffline(false);
  await celebrates(page, 'Dzień 1 z 14', '1 z 6 treningów');
});

test('a training that was being saved when the application closed is saved at the next start', async ({
  page,
  context,
}) => {
  await page.route(SAVE, () => {});
  await page.goto('/training/complete/201');
  await expect(heading(page, 'Zapisuję trening...')).toBeVisible();
  await page.close();
  const next = await context.newPage();
  const answer = next.waitForResponse(SAVE);
  await next.goto('/');
  expect((await answer).ok()).toBe(true);
  await expect(next.getByText('Pośladki 14 dni: dzień 1 z 14 zrobiony ✓')).toBeVisible();
});

test('the last training of a plan is celebrated at the next start, when it could not be saved before', async ({
  page,
  context,
  her,
}) => {
  await her.hasHistory({ plan: 6, started: 1, done: [[601, 1]] });
  await page.route(SAVE, () => {});
  await page.goto('/training/complete/602');
  await expect(heading(page, 'Zapisuję trening...')).toBeVisible();
  await page.close();
  const next = await context.newPage();
  await next.goto('/');
  await expect(heading(next, 'Plan ukończony!')).toBeVisible();
  await next.keyboard.press('Escape');
  await expect(next).toHaveURL('/');
});

test('a training that she gives up is not saved later', async ({ page, context }) => {
  await page.route(SAVE, (route) => route.abort());
  await page.goto('/training/complete/201');
  await expect(heading(page, 'Trening skończony')).toBeVisible();
  await page.keyboard.press('Escape');
  await button(page, 'Wyjdź bez zapisu').tap();
  await expect(page).toHaveURL('/');
  await page.close();
  const next = await context.newPage();
  const saves: string[] = [];
  next.on('request', (request) => saves.push(...(request.url().match(/mark_training_complete/) ?? [])));
  await next.goto('/');
  await expect(button(next, 'Rozpocznij trening')).toBeVisible();
  expect(saves).toEqual([]);
});
