import {
  Account,
  expect,
  generateEmail,
  getHeading,
  holdRequests,
  loseResponse,
  type Page,
  readSignInCode,
  setDevice,
  setPageVisibility,
  signIn,
  test,
} from './support';

const getEmailField = (page: Page) => page.getByRole('textbox', { name: 'Twój adres e-mail' });
const getCodeField = (page: Page) => page.getByRole('textbox', { name: 'Kod z maila, 6 cyfr' });
const tapNextButton = (page: Page) => page.getByRole('button', { name: 'Dalej' }).tap();

/** Taps the box itself and not its label, because the label contains links. */
const tickCheckbox = (page: Page, name: RegExp) =>
  page.getByRole('checkbox', { name }).tap({ position: { x: 14, y: 22 } });

async function requestSignInCode(page: Page, email: string) {
  await page.goto('/');
  await getEmailField(page).fill(email);
  await page.reload();
  await expect(getEmailField(page)).toHaveValue(email);
  await tapNextButton(page);
  await expect(getHeading(page, 'Wpisz kod z maila')).toBeVisible();
}

test('a new user can sign up and reach the Today tab, even when every step is reloaded', async ({ page }) => {
  const email = generateEmail();
  await requestSignInCode(page, email);
  await page.getByRole('button', { name: 'Wróć' }).tap();
  await tapNextButton(page);
  await expect(getHeading(page, 'Wpisz kod z maila')).toBeVisible();
  await page.reload();
  await expect(page.getByText('Krok 2 z 3')).toBeVisible();
  // Simulates that the device has closed the app while the user was reading the email.
  await page.goto('/');
  const signInCode = await readSignInCode(email);
  await getCodeField(page).pressSequentially(signInCode.slice(0, 3));
  // Wherever the user taps the field, the cursor stays at the end.
  await getCodeField(page).tap({ position: { x: 8, y: 30 } });
  await page.keyboard.type(signInCode.slice(3));

  await expect(getHeading(page, 'Przedstaw się')).toBeVisible();
  await tapNextButton(page);
  await expect(page.getByRole('alert')).toHaveText([
    'Wpisz imię.',
    'Wpisz nazwisko.',
    'Zaznacz, że akceptujesz Regulamin i Politykę prywatności.',
    'Zaznacz oświadczenie o zdrowiu.',
  ]);
  await page.getByRole('textbox', { name: 'Imię' }).fill(' Zofia ');
  await page.getByRole('textbox', { name: 'Nazwisko' }).fill('Nowak');
  await page.getByRole('link', { name: 'Regulamin' }).tap();
  await expect(getHeading(page, "Regulamin Melvora's App")).toBeVisible();
  await page.getByRole('button', { name: 'Wróć' }).tap();
  await expect(page).toHaveURL(/\/sign-up/);
  await page.reload();
  await tickCheckbox(page, /^Akceptuję/);
  await tickCheckbox(page, /^Znam zasady/);
  await tapNextButton(page);

  await expect(page.getByText('✓ Konto założone. Cześć, Zofia!')).toBeVisible();
  await page.reload();
  await tapNextButton(page);
  await tapNextButton(page);
  await page.getByRole('button', { name: 'Rozpocznijmy' }).tap();
  await expect(page.getByText(/Cześć, Zofia/)).toBeVisible();
  await page.goto('/sign-up');
  await expect(page.getByText(/Cześć, Zofia/)).toBeVisible();
});

test('the introduction opens again from the profile, and Back goes to its previous page', async ({ page, account }) => {
  await page.goto('/profile');
  await expect(page.getByText(account.email)).toBeVisible();
  await page.getByRole('button', { name: 'Jak działa aplikacja' }).tap();
  await tapNextButton(page);
  await expect(getHeading(page, 'Plany: wybierz, jak chcesz ćwiczyć')).toBeVisible();
  await page.goBack();
  await expect(getHeading(page, 'Dziś: Twój trening na dziś')).toBeVisible();
  await expect(page).toHaveURL(/how-it-works/); // the screen has restored its URL, which Back had changed
  await page.goBack();
  await expect(getHeading(page, 'Profil')).toBeVisible();
});

test('a link opens its screen after the introduction, and Back then leads to the Today tab', async ({ page }) => {
  const account = await Account.create();
  await account.change('profiles', 'id', { has_completed_onboarding: false });
  await signIn(page, account);
  await setDevice(page, { notifications: 'granted' }); // otherwise, Back would only close the question about notifications
  await page.goto('/app/plan/1');
  await page.getByRole('button', { name: 'Pomiń' }).tap();
  await expect(page.getByRole('button', { name: 'Rozpocznij ten plan' })).toBeVisible();
  await page.goBack();
  await expect(page.getByText(/Cześć, Ania/)).toBeVisible();
});

test('every URL leads to the sign-up form until the user has entered a name and accepted the terms', async ({
  page,
}) => {
  await signIn(page, await Account.open(generateEmail()));
  for (const url of ['/program/1', '/how-it-works']) {
    await page.goto(url);
    await expect(getHeading(page, 'Przedstaw się')).toBeVisible();
  }
});

test('the sign-up form is not shown to a user with a name, even if the profile loads slowly', async ({
  page,
  account: _,
}) => {
  const releaseProfile = await holdRequests(page, '**/profiles?*');
  await page.goto('/sign-up');
  await expect(page.getByText('Ładowanie...')).toBeVisible();
  releaseProfile();
  await expect(page.getByText(/Cześć, Ania/)).toBeVisible();
});

test('rejects a wrong code, accepts the right one, and remembers the email address after sign-out', async ({
  page,
}) => {
  const { email } = await Account.create();
  await requestSignInCode(page, email);
  const signInCode = await readSignInCode(email);
  await getCodeField(page).fill(signInCode === '000000' ? '111111' : '000000');
  await expect(page.getByText('Ten kod nie pasuje albo wygasł. Weź kod z najnowszego maila.')).toBeVisible();
  await expect(getCodeField(page)).toHaveValue('');
  await getCodeField(page).fill(await readSignInCode(email));
  await expect(page.getByText(/Cześć, Ania/)).toBeVisible();

  await page.getByRole('tab', { name: 'Profil' }).tap();
  await page.getByRole('button', { name: 'Wyloguj się' }).tap();
  await page.getByRole('button', { name: 'Tak, wyloguj mnie' }).tap();
  await expect(getEmailField(page)).toHaveValue(email);
  await expect(page.getByText('Ostatnio logowałaś się tym adresem.')).toBeVisible();
  await expect(page.getByText('Wylogowaliśmy Cię na tym telefonie')).toHaveCount(0);
});

test('a sign-in on another phone ends this session, and the start screen tells the user', async ({ page, account }) => {
  await page.goto('/');
  await expect(page.getByText(/Cześć, Ania/)).toBeVisible();
  const otherPhoneAccount = await Account.open(account.email);
  await otherPhoneAccount.rpc('claim_app_session', { p_platform: 'android' });
  await page.reload();
  await expect(page.getByText('Wylogowaliśmy Cię na tym telefonie')).toBeVisible();
});

test('the app notices a sign-in on another phone when it returns to the foreground', async ({ page, account }) => {
  await page.goto('/');
  await expect(page.getByText(/Cześć, Ania/)).toBeVisible();
  const otherPhoneAccount = await Account.open(account.email);
  await otherPhoneAccount.rpc('claim_app_session', { p_platform: 'android' });
  await setPageVisibility(page, 'hidden');
  await setPageVisibility(page, 'visible');
  await expect(page.getByText('Wylogowaliśmy Cię na tym telefonie')).toBeVisible();
});

test('suggests the correct email address after a typing error, before a code is sent', async ({ page }) => {
  const requestedEmails: string[] = [];
  await page.route('**/auth/v1/otp*', (route) => {
    requestedEmails.push(route.request().postDataJSON().email);
    return route.fulfill({ json: {} });
  });
  await page.goto('/');
  await getEmailField(page).press('Enter');
  await expect(page.getByText('Wpisz swój adres e-mail, żeby przejść dalej.')).toBeVisible();
  await page.keyboard.type('Ania@gmial.com');
  await tapNextButton(page);
  await expect(page.getByText('Czy chodziło Ci o ania@gmail.com?')).toBeVisible();
  expect(requestedEmails).toEqual([]);
  await page.getByRole('button', { name: 'Tak, popraw adres' }).tap();
  await tapNextButton(page);
  await expect(page.getByText('ania@gmail.com')).toBeVisible();
  expect(requestedEmails).toEqual(['ania@gmail.com']);
});

test('the user can continue after a network error, a timeout and a refused second code', async ({ page, context }) => {
  const email = generateEmail();
  await page.clock.install();
  await page.goto('/');
  await getEmailField(page).fill(email);
  await context.setOffline(true);
  await tapNextButton(page);
  await expect(page.getByText('Brak internetu. Sprawdź połączenie i spróbuj jeszcze raz.')).toBeVisible();
  await context.setOffline(false);

  await page.route('**/auth/v1/otp*', () => {});
  const codeRequest = page.waitForRequest('**/auth/v1/otp*');
  await tapNextButton(page);
  await codeRequest;
  await expect(page.getByRole('button', { name: 'Sprawdzam...' })).toBeVisible();
  await page.clock.runFor(31_000);
  await expect(page.getByText('Brak internetu. Sprawdź połączenie i spróbuj jeszcze raz.')).toBeVisible();
  await page.unroute('**/auth/v1/otp*');

  await tapNextButton(page);
  await expect(getHeading(page, 'Wpisz kod z maila')).toBeVisible();
  await page.getByRole('button', { name: 'Wróć' }).tap();
  // The server refuses to send a second code so soon after the first one. The first code is still valid.
  await page.route('**/auth/v1/otp*', (route) =>
    route.fulfill({ status: 429, json: { code: 429, error_code: 'over_email_send_rate_limit', msg: 'wait' } }),
  );
  await tapNextButton(page);
  await context.setOffline(true);
  await getCodeField(page).fill(await readSignInCode(email));
  await expect(page.getByText('Brak internetu. Sprawdź połączenie i spróbuj jeszcze raz.')).toBeVisible();
  await context.setOffline(false);
  await page.getByRole('button', { name: 'Spróbuj ponownie' }).tap();
  await expect(getHeading(page, 'Przedstaw się')).toBeVisible();
});

test('the user can enter a code whose request seemed to fail, while the server refuses to send another one', async ({
  page,
}) => {
  const { email } = await Account.create();
  await page.goto('/');
  await getEmailField(page).fill(email);
  await page.route('**/auth/v1/otp*', loseResponse);
  await tapNextButton(page);
  await expect(page.getByText('Brak internetu. Sprawdź połączenie i spróbuj jeszcze raz.')).toBeVisible();
  await page.route('**/auth/v1/otp*', (route) =>
    route.fulfill({ status: 429, json: { code: 429, error_code: 'over_email_send_rate_limit', msg: 'wait' } }),
  );
  await tapNextButton(page);
  await getCodeField(page).fill(await readSignInCode(email));
  await expect(page.getByText(/Cześć, Ania/)).toBeVisible();
});

test('an app store reviewer can sign in without an email', async ({ page }) => {
  await page.goto('/');
  await getEmailField(page).fill('demo@melvora.test');
  await tapNextButton(page);
  await expect(page.getByText(/^Normally you confirm sign-in/)).toBeVisible();
  await expect(page.getByText(/Cześć, Dominika/)).toBeVisible();
});

test('a link that contains a sign-in code does not sign the user in', async ({ page }) => {
  const { email } = await Account.create();
  await requestSignInCode(page, email);
  await page.goto(`/code?email=${email}&demoCode=${await readSignInCode(email)}`);
  await expect(getCodeField(page)).toHaveValue('');
  await expect(page.getByText(/^Normally you confirm sign-in/)).toHaveCount(0);
});

for (const [damagedPart, storedSession] of [
  ['text', '{"access_token":'],
  ['token', JSON.stringify({ access_token: 'a.b.c', refresh_token: 'x', expires_at: 1, user: { id: 'x' } })],
] as const) {
  test(`opens the start screen when the ${damagedPart} of the stored session is damaged`, async ({ page }) => {
    await signIn(page, await Account.create());
    await page.addInitScript((value) => {
      for (const name of Object.keys(localStorage)) {
        if (name.endsWith('-auth-token')) localStorage.setItem(name, value);
      }
    }, storedSession);
    await page.goto('/');
    await expect(getEmailField(page)).toBeVisible();
  });
}

test('opens the start screen when the browser does not allow access to localStorage', async ({ page }) => {
  await page.addInitScript(() => {
    const denyAccess = () => {
      throw new DOMException('denied', 'SecurityError');
    };
    Object.defineProperty(globalThis, 'localStorage', { get: denyAccess });
  });
  await page.goto('/');
  await expect(getEmailField(page)).toBeVisible();
});
