import type { Route } from '@playwright/test';
import { type Account, expect, test, waitForStoredPlans } from './support';

const STARTED_PLAN_ID = 1;
const FIRST_TRAINING_ID = 101;

const startPlan = (account: Account) => account.rpc('activate_program', { p_program_id: STARTED_PLAN_ID });

test('the Today tab shows the first training of a plan that the user has just started', async ({
  page,
  account: _,
}) => {
  await page.goto('/');
  await page.getByRole('button', { name: 'Rozpocznij od tego planu' }).tap();
  await page.getByRole('button', { name: 'Rozpocznij ten plan' }).tap();
  await page.getByRole('button', { name: 'Rozpoczynamy' }).tap();
  await page.getByRole('button', { name: 'Wróć' }).tap();

  await expect(page.getByRole('heading', { name: 'Na dziś' })).toBeVisible();
  await expect(page.getByRole('button', { name: /^Pierwsze kroki\. Dzień 1 z 8/ })).toBeVisible();
  await page.getByRole('button', { name: 'Rozpocznij trening' }).tap();
  await expect(page).toHaveURL(`/training/${FIRST_TRAINING_ID}`);
});

test('a link to the app opens its screen in the browser', async ({ page, account: _ }) => {
  await page.goto('/app/plan/1');
  await expect(page).toHaveURL('/program/1');
  await expect(page.getByRole('button', { name: 'Rozpocznij ten plan' })).toBeVisible();
  await page.goto('/pobierz');
  await expect(page).toHaveURL('/');
});

test('the Back button of the browser still works after a reload', async ({ page, account }) => {
  await startPlan(account);
  await page.goto('/');
  await page.getByRole('tab', { name: 'Plany' }).tap();
  await page.getByRole('button', { name: /^Pierwsze kroki\. Prowadzi/ }).tap();
  await expect(page).toHaveURL(/\/program\//);
  await page.reload();
  await expect(page.getByRole('heading', { name: 'Pierwsze kroki' })).toBeVisible();
  await page.goBack();
  await expect(page.getByRole('button', { name: 'Pomóż mi wybrać plan' })).toBeVisible();
  await expect(page).toHaveTitle('Plany - Melvora');
  await page.goBack();
  await expect(page.getByRole('heading', { name: 'Na dziś' })).toBeVisible();
});

test('congratulates the user on completing the training of the day, and offers no other training', async ({
  page,
  account,
}) => {
  const { active_program_id: planRunId } = await startPlan(account);
  await page.goto('/');
  await expect(page.getByRole('button', { name: 'Rozpocznij trening' })).toBeVisible();

  await account.rpc('mark_training_complete', { p_active_program_id: planRunId, p_training_id: FIRST_TRAINING_ID });
  await page.getByRole('button', { name: 'Odśwież' }).press('Enter');
  await expect(page.getByRole('heading', { name: 'Brawo, Ania!' })).toBeVisible();
  await expect(page.getByRole('button', { name: /Zrobione dziś o/ })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Seria: 1 dzień z rzędu' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Rozpocznij trening' })).toBeHidden();
});

test('all screens show the same current day when the clock of the device is a day ahead', async ({ page, account }) => {
  await account.setPlanHistory({ plan: 1, started: 1, done: [[FIRST_TRAINING_ID, 1]] });
  await page.clock.install({ time: Date.now() + 24 * 3_600_000 });
  await page.goto('/');
  await expect(page.getByText('Dzień 2 z 8 · następny trening jutro')).toBeVisible();
  await page.goto('/program/active/1');
  await expect(page.getByText('Ostatni trening wczoraj')).toBeVisible();
  await page.goto('/progress');
  await expect(page.getByText('2 dni z rzędu')).toBeVisible();
  await page.goto(`/training/detail/${FIRST_TRAINING_ID + 1}`);
  await expect(page.getByText('W planie:')).toBeVisible();
});

test('shows the training of the day without a network', async ({ page, context, account }) => {
  await startPlan(account);
  await page.goto('/');
  await expect(page.getByRole('button', { name: 'Rozpocznij trening' })).toBeVisible();

  await context.setOffline(true);
  await page.getByRole('button', { name: 'Odśwież' }).press('Enter');
  await expect(page.getByRole('alert').filter({ hasText: 'Brak internetu' })).toBeVisible();
  await page.getByRole('button', { name: /^Pierwsze kroki\. Dzień 1 z 8/ }).tap();
  await expect(page).toHaveURL(`/training/detail/${FIRST_TRAINING_ID}`);
});

for (const [failureName, handlePlanRequest] of [
  ['a damaged response', (route: Route) => route.fulfill({ body: '[{"id":' })],
  ['a missing response', () => {}],
  ['a server error', (route: Route) => route.fulfill({ status: 500, body: '' })],
] as const) {
  test(`${failureName} does not remove the plans from the screen, even after a reload`, async ({ page, account }) => {
    await startPlan(account);
    await page.goto('/');
    const startTrainingButton = page.getByRole('button', { name: 'Rozpocznij trening' });
    await expect(startTrainingButton).toBeVisible();
    await waitForStoredPlans(page);

    await page.route('**/rest/v1/v_*', handlePlanRequest);
    await page.getByRole('button', { name: 'Odśwież' }).press('Enter');
    await page.waitForTimeout(4000); // by then, the app has stopped retrying
    await expect(startTrainingButton).toBeVisible();
    await page.reload();
    await startTrainingButton.tap();
    await expect(page).toHaveURL(`/training/${FIRST_TRAINING_ID}`);
  });
}
