import { Account, expect, type Page, readSignInCode, signIn, test, waitForStoredPlans } from './support';
import { createExpiringSession } from './tokens';

async function signInWithCode(page: Page, email: string) {
  await page.getByRole('textbox', { name: 'Twój adres e-mail' }).fill(email);
  await page.getByRole('button', { name: 'Dalej' }).tap();
  const codeField = page.getByRole('textbox', { name: 'Kod z maila, 6 cyfr' });
  await codeField.waitFor();
  await codeField.fill(await readSignInCode(email));
}

test('signing out and in again in one tab also changes the other tab of the browser', async ({
  page,
  context,
  account,
}) => {
  const otherTab = await context.newPage();
  for (const tab of [page, otherTab]) {
    await tab.goto('/');
    await expect(tab.getByText(/Cześć, Ania/)).toBeVisible();
  }
  await page.bringToFront();
  await page.getByRole('tab', { name: 'Profil' }).tap();
  await page.getByRole('button', { name: 'Wyloguj się' }).tap();
  await page.getByRole('button', { name: 'Tak, wyloguj mnie' }).tap();
  await expect(otherTab.getByRole('textbox', { name: 'Twój adres e-mail' })).toBeVisible();
  await expect(otherTab.getByText('Wylogowaliśmy Cię na tym telefonie')).toHaveCount(0);
  await signInWithCode(page, account.email);
  for (const tab of [page, otherTab]) await expect(tab.getByText(/Cześć, Ania/)).toBeVisible();
});

test('the user can sign in when the browser cannot store anything', async ({ page }) => {
  const { email } = await Account.create();
  await page.addInitScript(() => {
    Storage.prototype.setItem = () => {
      throw new Error('no room');
    };
  });
  await page.goto('/');
  await signInWithCode(page, email);
  await expect(page.getByText(/Cześć, Ania/)).toBeVisible();
});

test('refreshes an access token that has expired although the app expects it to be valid', async ({
  page,
  account,
}) => {
  await account.setPlanHistory({ plan: 1, started: 0 });
  // This can happen when the clock of the device is set back.
  await signIn(page, createExpiringSession(account, -60));
  await page.goto('/');
  await expect(page.getByText('Dzień 1 z 8 · Dzień dobry, ciało')).toBeVisible();
});

test('shows the cached plans after six days when the server does not respond', async ({ page, account }) => {
  await account.setPlanHistory({ plan: 1, started: 0 });
  const todaysTraining = page.getByText('Dzień dobry, ciało');
  await page.goto('/');
  await expect(todaysTraining).toBeVisible();
  await waitForStoredPlans(page);

  await page.clock.install({ time: Date.now() + 6 * 24 * 3_600_000 });
  await page.route(/\/(rest|auth|functions)\/v1\//, () => {});
  await page.reload();
  await expect(todaysTraining).toBeVisible();
});

test('shows an error message when the code of the app does not load, and opens after a retry', async ({ page }) => {
  const appBundleUrl = /\/entry.*(js|bundle)/;
  await page.route(appBundleUrl, (route) => route.abort());
  await page.goto('/');
  await expect(page.getByRole('alert')).toContainText('Aplikacja nie mogła się uruchomić.');
  await page.unroute(appBundleUrl);
  await page.getByRole('button', { name: 'Spróbuj ponownie' }).tap();
  await expect(page.getByRole('textbox', { name: 'Twój adres e-mail' })).toBeVisible();
});

test('loads the data again when the user returns to the page with the Back button of the browser', async ({
  page,
  account,
}) => {
  await page.goto('/');
  await expect(page.getByText(/Cześć, Ania/)).toBeVisible();
  await account.change('profiles', 'id', { first_name: 'Zofia' });
  await page.goto('data:text/html,');
  await page.goBack();
  await expect(page.getByText(/Cześć, Zofia/)).toBeVisible();
});
