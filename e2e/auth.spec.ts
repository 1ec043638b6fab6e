import {
  Account,
  expect,
  loseAnswer,
  newAddress,
  type Page,
  readCode,
  setDevice,
  signIn,
  test,
  turnTo,
} from './support';

const heading = (page: Page, name: string) => page.getByRole('heading', { name });
const emailField = (page: Page) => page.getByRole('textbox', { name: 'Twój adres e-mail' });
const codeField = (page: Page) => page.getByRole('textbox', { name: 'Kod z maila, 6 cyfr' });
const next = (page: Page) => page.getByRole('button', { name: 'Dalej' }).tap();

/** The box itself: in its label are links. */
const tick = (page: Page, name: RegExp) => page.getByRole('checkbox', { name }).tap({ position: { x: 14, y: 22 } });

async function askForCode(page: Page, email: string) {
  await page.goto('/');
  await emailField(page).fill(email);
  await page.reload();
  await expect(emailField(page)).toHaveValue(email);
  await next(page);
  await expect(heading(page, 'Wpisz kod z maila')).toBeVisible();
}

test('a new account goes from the address to Today, also when each step is loaded again', async ({ page }) => {
  const email = newAddress();
  await askForCode(page, email);
  await page.getByRole('button', { name: 'Wróć' }).tap();
  await next(page);
  await expect(heading(page, 'Wpisz kod z maila')).toBeVisible();
  await page.reload();
  await expect(page.getByText('Krok 2 z 3')).toBeVisible();
  // The phone has closed the application while she was reading her mail.
  await page.goto('/');
  const code = await readCode(email);
  await codeField(page).pressSequentially(code.slice(0, 3));
  // Wherever she touches the cells, she types on at the end.
  await codeField(page).tap({ position: { x: 8, y: 30 } });
  await page.keyboard.type(code.slice(3));

  await expect(heading(page, 'Przedstaw się')).toBeVisible();
  await next(page);
  await expect(page.getByRole('alert')).toHaveText([
    'Wpisz imię.',
    'Wpisz nazwisko.',
    'Zaznacz, że akceptujesz Regulamin i Politykę prywatności.',
    'Zaznacz oświadczenie o zdrowiu.',
  ]);
  await page.getByRole('textbox', { name: 'Imię' }).fill(' Zofia ');
  await page.getByRole('textbox', { name: 'Nazwisko' }).fill('Nowak');
  await page.getByRole('link', { name: 'Regulamin' }).tap();
  await expect(heading(page, "Regulamin Melvora's App")).toBeVisible();
  await page.getByRole('button', { name: 'Wróć' }).tap();
  await expect(page).toHaveURL(/\/sign-up/);
  await page.reload();
  await tick(page, /^Akceptuję/);
  await tick(page, /^Znam zasady/);
  await next(page);

  await expect(page.getByText('✓ Konto założone. Cześć, Zofia!')).toBeVisible();
  await page.reload();
  await next(page);
  await next(page);
  await page.getByRole('button', { name: 'Rozpocznijmy' }).tap();
  await expect(page.getByText(/Cześć, Zofia/)).toBeVisible();
  await page.goto('/sign-up');
  await expect(page.getByText(/Cześć, Zofia/)).toBeVisible();
});

test('the introduction is read again from the profile, and Back turns its pages', async ({ page, her }) => {
  await page.goto('/profile');
  await expect(page.getByText(her.email)).toBeVisible();
  await page.getByRole('button', { name: 'Jak działa aplikacja' }).tap();
  await next(page);
  await expect(heading(page, 'Plany: wybierz, jak chcesz ćwiczyć')).toBeVisible();
  await page.goBack();
  await expect(heading(page, 'Dziś: Twój trening na dziś')).toBeVisible();
  await expect(page).toHaveURL(/how-it-works/); // the screen has got its address back
  await page.goBack();
  await expect(heading(page, 'Profil')).toBeVisible();
});

test('a link waits until she has read the introduction, and Back leads from its screen to Today', async ({ page }) => {
  const her = await Account.create();
  await her.change('profiles', 'id', { has_completed_onboarding: false });
  await signIn(page, her);
  await setDevice(page, { notifications: 'granted' }); // the question about them would take Back first
  await page.goto('/app/plan/1');
  await page.getByRole('button', { name: 'Pomiń' }).tap();
  await expect(page.getByRole('button', { name: 'Rozpocznij ten plan' })).toBeVisible();
  await page.goBack();
  await expect(page.getByText(/Cześć, Ania/)).toBeVisible();
});

test('no address leads past her name and the terms', async ({ page }) => {
  await signIn(page, await Account.open(newAddress()));
  await page.goto('/program/1');
  await expect(heading(page, 'Przedstaw się')).toBeVisible();
});

test('she comes back with the address of last time, after a wrong code and a replaced one', async ({ page }) => {
  const { email } = await Account.create();
  await askForCode(page, email);
  const code = await readCode(email);
  await codeField(page).fill(code === '000000' ? '111111' : '000000');
  await expect(page.getByText('Ten kod nie pasuje albo wygasł. Weź kod z najnowszego maila.')).toBeVisible();
  await expect(codeField(page)).toHaveValue('');
  await codeField(page).fill(await readCode(email));
  await expect(page.getByText(/Cześć, Ania/)).toBeVisible();

  await page.getByRole('tab', { name: 'Profil' }).tap();
  await page.getByRole('button', { name: 'Wyloguj się' }).tap();
  await page.getByRole('button', { name: 'Tak, wyloguj mnie' }).tap();
  await expect(emailField(page)).toHaveValue(email);
  await expect(page.getByText('Ostatnio logowałaś się tym adresem.')).toBeVisible();
  await expect(page.getByText('Wylogowaliśmy Cię na tym telefonie')).toHaveCount(0);
});

test('a sign-in on another phone ends her session here, and the start screen says so', async ({ page, her }) => {
  await page.goto('/');
  await expect(page.getByText(/Cześć, Ania/)).toBeVisible();
  const other = await Account.open(her.email);
  await other.rpc('claim_app_session', { p_platform: 'android' });
  await page.reload();
  await expect(page.getByText('Wylogowaliśmy Cię na tym telefonie')).toBeVisible();
});

test('when she comes back to the app, it knows of the other phone at once', async ({ page, her }) => {
  await page.goto('/');
  await expect(page.getByText(/Cześć, Ania/)).toBeVisible();
  const other = await Account.open(her.email);
  await other.rpc('claim_app_session', { p_platform: 'android' });
  await turnTo(page, 'hidden');
  await turnTo(page, 'visible');
  await expect(page.getByText('Wylogowaliśmy Cię na tym telefonie')).toBeVisible();
});

test('a mistyped address is offered corrected before anything is sent', async ({ page }) => {
  const sent: string[] = [];
  await page.route('**/auth/v1/otp*', (route) => {
    sent.push(route.request().postDataJSON().email);
    return route.fulfill({ json: {} });
  });
  await page.goto('/');
  await emailField(page).press('Enter');
  await expect(page.getByText('Wpisz swój adres e-mail, żeby przejść dalej.')).toBeVisible();
  await page.keyboard.type('Ania@gmial.com');
  await next(page);
  await expect(page.getByText('Czy chodziło Ci o ania@gmail.com?')).toBeVisible();
  expect(sent).toEqual([]);
  await page.getByRole('button', { name: 'Tak, popraw adres' }).tap();
  await next(page);
  await expect(page.getByText('ania@gmail.com')).toBeVisible();
  expect(sent).toEqual(['ania@gmail.com']);
});

test('without a network, without an answer and after too many mails she reads why and goes on', async ({
  page,
  context,
}) => {
  const email = newAddress();
  await page.clock.install();
  await page.goto('/');
  await emailField(page).fill(email);
  await context.setOffline(true);
  await next(page);
  await expect(page.getByText('Brak internetu. Sprawdź połączenie i spróbuj jeszcze raz.')).toBeVisible();
  await context.setOffline(false);

  await page.route('**/auth/v1/otp*', () => {});
  const asked = page.waitForRequest('**/auth/v1/otp*');
  await next(page);
  await asked;
  await expect(page.getByRole('button', { name: 'Sprawdzam...' })).toBeVisible();
  await page.clock.runFor(31_000);
  await expect(page.getByText('Brak internetu. Sprawdź połączenie i spróbuj jeszcze raz.')).toBeVisible();
  await page.unroute('**/auth/v1/otp*');

  await next(page);
  await expect(heading(page, 'Wpisz kod z maila')).toBeVisible();
  await page.getByRole('button', { name: 'Wróć' }).tap();
  // The server sends no second code so soon, but the first one works.
  await page.route('**/auth/v1/otp*', (route) =>
    route.fulfill({ status: 429, json: { code: 429, error_code: 'over_email_send_rate_limit', msg: 'wait' } }),
  );
  await next(page);
  await context.setOffline(true);
  await codeField(page).fill(await readCode(email));
  await expect(page.getByText('Brak internetu. Sprawdź połączenie i spróbuj jeszcze raz.')).toBeVisible();
  await context.setOffline(false);
  await page.getByRole('button', { name: 'Spróbuj ponownie' }).tap();
  await expect(heading(page, 'Przedstaw się')).toBeVisible();
});

test('a code that was sent without an answer can be typed in while the server sends no other', async ({ page }) => {
  const { email } = await Account.create();
  await page.goto('/');
  await emailField(page).fill(email);
  await page.route('**/auth/v1/otp*', loseAnswer);
  await next(page);
  await expect(page.getByText('Brak internetu. Sprawdź połączenie i spróbuj jeszcze raz.')).toBeVisible();
  await page.route('**/auth/v1/otp*', (route) =>
    route.fulfill({ status: 429, json: { code: 429, error_code: 'over_email_send_rate_limit', msg: 'wait' } }),
  );
  await next(page);
  await codeField(page).fill(await readCode(email));
  await expect(page.getByText(/Cześć, Ania/)).toBeVisible();
});

test('a store reviewer gets in without a mail', async ({ page }) => {
  await page.goto('/');
  await emailField(page).fill('demo@melvora.test');
  await next(page);
  await expect(page.getByText(/^Normally you confirm sign-in/)).toBeVisible();
  await expect(page.getByText(/Cześć, Dominika/)).toBeVisible();
});

test("a link with a code in it signs her in to nobody's account", async ({ page }) => {
  const { email } = await Account.create();
  await askForCode(page, email);
  await page.goto(`/code?email=${email}&demoCode=${await readCode(email)}`);
  await expect(codeField(page)).toHaveValue('');
  await expect(page.getByText(/^Normally you confirm sign-in/)).toHaveCount(0);
});

for (const [what, damaged] of [
  ['text', '{"access_token":'],
  ['token', JSON.stringify({ access_token: 'a.b.c', refresh_token: 'x', expires_at: 1, user: { id: 'x' } })],
] as const) {
  test(`a damaged ${what} in place of her session leads to the start screen`, async ({ page }) => {
    await signIn(page, await Account.create());
    await page.addInitScript((value) => {
      for (const name of Object.keys(localStorage)) {
        if (name.endsWith('-auth-token')) localStorage.setItem(name, value);
      }
    }, damaged);
    await page.goto('/');
    await expect(emailField(page)).toBeVisible();
  });
}

test('a browser that stores nothing opens the first screen too', async ({ page }) => {
  await page.addInitScript(() => {
    const denied = () => {
      throw new DOMException('denied', 'SecurityError');
    };
    Object.defineProperty(globalThis, 'localStorage', { get: denied });
  });
  await page.goto('/');
  await expect(emailField(page)).toBeVisible();
});
