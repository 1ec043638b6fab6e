import { writeFileSync } from 'node:fs';
import { postToBackend } from './account';
import { createLiveTraining } from './liveTraining';
import {
  Account,
  expect,
  generateEmail,
  holdRequests,
  loseResponse,
  type Page,
  readSignInCode,
  setDevice,
  setPageVisibility,
  startTraining,
  test,
} from './support';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const heading = (page: Page, name: string) => page.getByRole('heading', { name });
const field = (page: Page, name: string) => page.getByRole('textbox', { name });
/** Looks for the first match only, because the page also contains a hidden copy of some texts for screen readers. */
const expectText = (page: Page, text: string | RegExp) => expect(page.getByText(text).first()).toBeVisible();

const readProfile = async (account: Account) => (await account.readRows('profiles'))[0];

/** Lists the files in the user's folder for profile photos. */
const listPhotos = ({ session }: Account): Promise<{ name: string }[]> =>
  postToBackend('/storage/v1/object/list/avatars', { prefix: session.user.id, limit: 100 }, session.access_token);

async function openUserData(page: Page) {
  await page.goto('/profile');
  await page.getByRole('button', { name: /^Ania Test/ }).tap();
  await expect(heading(page, 'Twoje dane')).toBeVisible();
}

test('the user edits their data, and is asked before unsaved changes are lost', async ({ page, account }) => {
  await openUserData(page);
  await field(page, 'Imię').fill(' Żaneta ');
  await page.getByRole('radio', { name: 'Kobieta' }).tap();
  await field(page, 'Rok urodzenia').fill('2020');
  await expectText(page, /^Wpisz rok od/);
  await expect(button(page, 'Zapisz')).toBeDisabled();
  await field(page, 'Rok urodzenia').fill('1970');
  await field(page, 'Waga (kg)').pressSequentially('60,');
  await expect(page.getByText(/^Wpisz wagę/)).toHaveCount(0);
  await field(page, 'Waga (kg)').pressSequentially('5');

  // The first attempt fails because of the network. The fields must keep what the user has typed.
  await page.route('**/rest/v1/profiles*', (route) => route.abort(), { times: 1 });
  await button(page, 'Zapisz').tap();
  await expect(page.getByText('Brak internetu. Sprawdź połączenie i spróbuj jeszcze raz.')).toBeInViewport();
  await button(page, 'Zapisz').tap();
  await expectText(page, 'Zapisano ✓');
  expect(await readProfile(account)).toMatchObject({
    first_name: 'Żaneta',
    gender: 'female',
    birth_year: 1970,
    weight_kg: 60.5,
  });

  await field(page, 'Waga (kg)').fill('');
  await field(page, 'Nazwisko').fill('Nowak');
  await button(page, 'Wróć').tap();
  await page.getByRole('alert').getByRole('button', { name: 'Zapisz' }).tap();
  await expect(page.getByRole('button', { name: /^Żaneta Nowak/ })).toBeVisible();
  expect(await readProfile(account)).toMatchObject({ last_name: 'Nowak', weight_kg: null });

  await page.getByRole('button', { name: /^Żaneta Nowak/ }).tap();
  await expect(field(page, 'Waga (kg)')).toHaveValue('');
  await field(page, 'Imię').fill('Ktoś');
  await field(page, 'Imię').blur();
  await page.keyboard.press('Escape');
  await button(page, 'Nie zapisuj').tap();
  await expect(page.getByRole('button', { name: /^Żaneta Nowak/ })).toBeVisible();
});

test('a double tap on Back closes only one screen', async ({ page, account: _ }) => {
  await openUserData(page);
  await button(page, 'Zmień').tap();
  await expect(field(page, 'Nowy adres e-mail')).toBeVisible();
  await button(page, 'Wróć').dblclick();
  await page.waitForLoadState('networkidle');
  await expect(page).toHaveURL('/profile/edit');
});

test('asks about unsaved data after a training that the user has opened from a reminder in between', async ({
  page,
  account,
}) => {
  await account.setPlanHistory({ plan: 6, started: 0 });
  await openUserData(page);
  await field(page, 'Nazwisko').fill('Nowak');
  // The user taps the reminder of a training while they are editing.
  const identifier = 'training-reminder:now';
  await page.evaluate((reminder) => localStorage.setItem('scheduled-notifications', JSON.stringify([reminder])), {
    identifier,
    at: Date.now(),
    content: { data: { trainingId: '601' } },
  });
  await setDevice(page, { tapped: identifier });
  await expect(page).toHaveURL('/training/detail/601');
  await startTraining(page);
  await page.keyboard.press('Escape');
  await button(page, 'Zaznacz jako ukończony').tap();
  await expect(heading(page, 'Brawo, Ania!')).toBeVisible();
  await button(page, 'Gotowe').tap();
  await page.getByRole('alert').getByRole('button', { name: 'Zapisz' }).tap();
  await expect(page).toHaveURL(/\/(award)?$/); // the first badge of the user may already be open
  expect(await readProfile(account)).toMatchObject({ last_name: 'Nowak' });
});

test('a user without a last name must enter it before other changes can be saved', async ({ page, account }) => {
  await account.change('profiles', 'id', { last_name: null });
  await page.goto('/profile/edit');
  await field(page, 'Wzrost (cm)').fill('165');
  await expectText(page, 'Wpisz nazwisko.');
  await expect(button(page, 'Zapisz')).toBeDisabled();
});

test('the data of the user can be loaded again after a network error', async ({ page, account: _ }) => {
  await page.route('**/rest/v1/profiles*', (route) => route.abort());
  await page.goto('/profile/edit');
  await expect(button(page, 'Spróbuj ponownie')).toBeVisible();
  await page.unroute('**/rest/v1/profiles*');
  await button(page, 'Spróbuj ponownie').tap();
  await expect(field(page, 'Imię')).toHaveValue('Ania');

  // The error message disappears when the user undoes the change that could not be saved.
  await page.route('**/rest/v1/profiles*', (route) => route.abort(), { times: 1 });
  await field(page, 'Imię').fill('Ola');
  await button(page, 'Zapisz').tap();
  await expectText(page, /^Brak internetu/);
  await field(page, 'Imię').fill('Ania');
  await field(page, 'Imię').fill('Ula');
  await expect(button(page, 'Zapisz')).toBeEnabled();
  await expect(page.getByText(/^Brak internetu/)).toHaveCount(0);
});

test('saving a field does not overwrite another field that has changed on a different device', async ({
  page,
  account,
}) => {
  await account.change('profiles', 'id', { height_cm: 165 });
  await openUserData(page);
  await expect(field(page, 'Wzrost (cm)')).toHaveValue('165');
  await account.change('profiles', 'id', { height_cm: 170 });

  const releaseRequests = await holdRequests(page, '**/rest/v1/profiles*');
  await page.reload();
  await expect(field(page, 'Wzrost (cm)')).toHaveValue('165');
  await field(page, 'Nazwisko').fill('Nowak');
  releaseRequests();
  await expect(field(page, 'Wzrost (cm)')).toHaveValue('170');
  await button(page, 'Zapisz').tap();
  await expectText(page, 'Zapisano ✓');
  expect(await readProfile(account)).toMatchObject({ last_name: 'Nowak', height_cm: 170 });
});

/** Creates a black BMP picture. By default, it is as large as the photo of a good camera. */
function createBitmap(sizePx = 3200) {
  const bitmap = Buffer.alloc(54 + 3 * sizePx * sizePx);
  bitmap.write('BM');
  bitmap.writeUInt32LE(54, 10);
  bitmap.writeUInt32LE(40, 14);
  bitmap.writeUInt32LE(sizePx, 18);
  bitmap.writeUInt32LE(sizePx, 22);
  bitmap.writeUInt16LE(1, 26);
  bitmap.writeUInt16LE(24, 28);
  return bitmap;
}

async function choosePhoto(page: Page, name: string, content: Buffer | string) {
  // The content of a large picture would take a minute to reach the browser. A file path is much faster.
  const filePath = test.info().outputPath(name);
  writeFileSync(filePath, content);
  await button(page, 'Zmień zdjęcie profilowe').tap();
  const fileChooser = page.waitForEvent('filechooser');
  await button(page, 'Wybierz z galerii').tap();
  await (await fileChooser).setFiles(filePath);
}

test('a reload and the Back button of the browser also ask about unsaved changes', async ({ page, account: _ }) => {
  await page.goto('/');
  await page.getByRole('tab', { name: 'Profil' }).tap();
  await page.getByRole('button', { name: /^Ania Test/ }).tap();
  await field(page, 'Nazwisko').fill('Nowak');
  // The browser shows its own dialog before a reload.
  const reloadDialog = page.waitForEvent('dialog');
  await page.evaluate(() => setTimeout(() => location.reload()));
  await (await reloadDialog).dismiss();
  await expect(field(page, 'Nazwisko')).toHaveValue('Nowak');
  await page.evaluate(() => history.back());
  await expect(heading(page, 'Zapisać zmiany?')).toBeVisible();
  await expect(page).toHaveURL('/profile/edit');
  await button(page, 'Nie zapisuj').tap();
  await expect(page).toHaveURL('/profile');
});

test('the user can replace and delete the profile photo, and keeps the old one if an upload fails', async ({
  page,
  account,
}) => {
  await setDevice(page, { cameraRefused: true });
  await openUserData(page);
  await button(page, 'Zmień zdjęcie profilowe').tap();
  await button(page, 'Zrób zdjęcie').tap();
  await expectText(page, 'Aby zrobić zdjęcie, zezwól na dostęp do aparatu w ustawieniach telefonu.');
  await choosePhoto(page, 'lato.bmp', createBitmap());
  await expectText(page, 'Zdjęcie profilowe zostało zaktualizowane');
  const [firstPhoto] = await listPhotos(account);
  const { avatar_url: avatarUrl } = await readProfile(account);
  expect(avatarUrl).toContain(firstPhoto?.name);
  expect(Number((await fetch(avatarUrl)).headers.get('content-length'))).toBeLessThan(500_000);

  await choosePhoto(page, 'notatki.jpg', 'to nie jest zdjęcie');
  await expectText(page, 'Nie udało się otworzyć zdjęć. Spróbuj ponownie.');
  await page.route('**/storage/v1/object/avatars/**', (route) => route.abort(), { times: 1 });
  await choosePhoto(page, 'zima.bmp', createBitmap(200));
  await expectText(page, 'Brak internetu. Sprawdź połączenie i spróbuj jeszcze raz.');
  expect((await readProfile(account)).avatar_url).toBe(avatarUrl);

  await choosePhoto(page, 'zima.bmp', createBitmap(200));
  await expect.poll(async () => (await listPhotos(account)).map(({ name }) => name)).not.toContain(firstPhoto?.name);
  expect(await listPhotos(account)).toHaveLength(1);

  await button(page, 'Zmień zdjęcie profilowe').tap();
  await button(page, 'Usuń zdjęcie').tap();
  await expect.poll(() => listPhotos(account)).toEqual([]);
  expect((await readProfile(account)).avatar_url).toBeNull();
});

test('a slow upload does not change the photo of the next user of the phone', async ({ page, account: _ }) => {
  const nextAccount = await Account.create();
  const releaseUpload = await holdRequests(page, '**/storage/v1/object/avatars/**');
  await openUserData(page);
  await choosePhoto(page, 'lato.bmp', createBitmap(200));
  await button(page, 'Wróć').tap();
  await button(page, 'Wyloguj się').tap();
  await button(page, 'Tak, wyloguj mnie').tap();
  await field(page, 'Twój adres e-mail').fill(nextAccount.email);
  await button(page, 'Dalej').tap();
  await expect(heading(page, 'Wpisz kod z maila')).toBeVisible();
  await field(page, 'Kod z maila, 6 cyfr').fill(await readSignInCode(nextAccount.email));
  await expect(page.getByText(/Cześć, Ania/)).toBeVisible();
  const uploadResponse = page.waitForResponse('**/storage/v1/object/avatars/**');
  releaseUpload();
  await uploadResponse;
  // If the app wrongly changed the photo of the new user, it would do so before this change of the name.
  await page.getByRole('tab', { name: 'Profil' }).tap();
  await page.getByRole('button', { name: /^Ania Test/ }).tap();
  await field(page, 'Imię').fill('Ewa');
  await button(page, 'Zapisz').tap();
  await expectText(page, 'Zapisano ✓');
  expect(await readProfile(nextAccount)).toMatchObject({ first_name: 'Ewa', avatar_url: null });
});

test('the user changes their email address with a code from an email', async ({ page, account }) => {
  const takenEmail = generateEmail();
  await postToBackend('/auth/v1/otp', { email: takenEmail, create_user: true });
  await openUserData(page);
  await button(page, 'Zmień').tap();
  await field(page, 'Nowy adres e-mail').fill(` ${account.email.toUpperCase()} `);
  await expect(button(page, 'Wyślij kod')).toBeDisabled();
  await field(page, 'Nowy adres e-mail').fill(takenEmail);
  await button(page, 'Wyślij kod').tap();
  await expectText(page, 'Ten adres należy już do innego konta. Wpisz inny.');

  // The user cancels the change because the address was wrong, and enters another one.
  await field(page, 'Nowy adres e-mail').fill(generateEmail());
  await button(page, 'Wyślij kod').tap();
  await button(page, 'Anuluj zmianę').tap();
  await button(page, 'Zmień').tap();
  const email = generateEmail();
  await field(page, 'Nowy adres e-mail').fill(email);
  await button(page, 'Wyślij kod').tap();
  await expect(heading(page, 'Wpisz kod z maila')).toBeVisible();

  // The device may close the app while the user is reading the email.
  await page.goto('/profile/edit');
  await button(page, 'Zmień').tap();
  const code = await readSignInCode(email);
  await field(page, 'Kod z maila, 6 cyfr').fill(code === '000000' ? '111111' : '000000');
  await expectText(page, 'Ten kod nie pasuje albo wygasł. Weź kod z najnowszego maila.');
  await expect(field(page, 'Kod z maila, 6 cyfr')).toHaveValue('');
  // The right code is accepted, even though the response is lost.
  await page.route('**/auth/v1/verify*', loseResponse, { times: 1 });
  await field(page, 'Kod z maila, 6 cyfr').fill(code);
  await expectText(page, /^Adres e-mail zmieniony\s✓$/);
  await button(page, 'Gotowe').tap();
  await expect(page.getByText(email)).toBeVisible();
  await page.reload();
  await expect(page.getByText(email)).toBeVisible();
});

test('shows that the email address has changed even if the response arrives after the timeout', async ({
  page,
  account: _,
}) => {
  await page.clock.install();
  await openUserData(page);
  await button(page, 'Zmień').tap();
  const email = generateEmail();
  await field(page, 'Nowy adres e-mail').fill(email);
  await button(page, 'Wyślij kod').tap();
  await expect(heading(page, 'Wpisz kod z maila')).toBeVisible();
  const releaseRequests = await holdRequests(page, '**/auth/v1/verify*');
  await field(page, 'Kod z maila, 6 cyfr').fill(await readSignInCode(email));
  await expect(button(page, 'Anuluj zmianę')).toBeDisabled();
  await page.clock.runFor(9000);
  await expectText(page, 'Brak internetu. Sprawdź połączenie i spróbuj jeszcze raz.');
  releaseRequests();
  await expectText(page, /^Adres e-mail zmieniony\s✓$/);
});

test('a message to the support team opens in the email app with its complete text', async ({ page, account }) => {
  await setDevice(page, { linksFail: true });
  await page.goto('/profile/help');
  await page.getByRole('button', { name: /^Napisz do nas/ }).tap();
  await button(page, 'Przygotuj wiadomość').tap();
  await expectText(page, 'Wybierz kategorię');
  await expectText(page, 'Wiadomość musi mieć minimum 20 znaków');
  await page.getByRole('radio', { name: 'Treningi' }).tap();
  await field(page, 'Wiadomość').fill('Film & dźwięk stoją w miejscu.');
  await button(page, 'Przygotuj wiadomość').tap();
  await expectText(page, /^Nie udało się otworzyć poczty/);

  await setDevice(page, { linksFail: false });
  await button(page, 'Przygotuj wiadomość').tap();
  await expectText(page, 'Wiadomość gotowa');
  const [mailUrl = ''] = await page.evaluate(() => globalThis.device?.opened ?? []);
  expect(decodeURIComponent(mailUrl)).toContain('?subject=Zgłoszenie: Treningi&body=Film & dźwięk stoją w miejscu.\n');
  expect(decodeURIComponent(mailUrl)).toContain(`Konto: ${account.session.user.id}`);
  await button(page, 'Gotowe').tap();
  await expect(heading(page, 'Pomoc i kontakt')).toBeVisible();
});

test('deleting the account removes all its data, and the confirmation only appears when this has succeeded', async ({
  page,
  account,
}) => {
  const uploadResponse = await fetch(
    `${process.env.BACKEND_URL ?? 'http://127.0.0.1:54321'}/storage/v1/object/avatars/${account.session.user.id}/1.png`,
    {
      method: 'POST',
      headers: { authorization: `Bearer ${account.session.access_token}`, 'content-type': 'image/png' },
      body: 'x',
    },
  );
  expect(uploadResponse.ok).toBe(true);
  await account.setPlanHistory({ plan: 6, started: 1, done: [[601, 1]] });
  await page.goto('/account-deleted?firstName=Ania');
  await expect(page).toHaveURL('/');
  await openUserData(page);
  const storedEmail = JSON.stringify({ state: { email: account.email }, version: 0 });
  await page.evaluate((value) => localStorage.setItem('auth-last-email', value), storedEmail);
  await button(page, 'Usuń konto').tap();
  await expectText(page, /^Stracisz 1 zrobiony trening/);
  await button(page, 'Usuń konto').tap();
  await page.route('**/functions/v1/delete-account', (route) => route.abort(), { times: 1 });
  await button(page, 'Tak, usuń na zawsze').tap();
  await expectText(page, /^Nie udało się usunąć konta/);
  expect(await readProfile(account)).toMatchObject({ first_name: 'Ania' });

  // This time the server deletes the account, and only the response is lost.
  await page.route('**/functions/v1/delete-account', loseResponse, { times: 1 });
  await button(page, 'Usuń konto').tap();
  await button(page, 'Tak, usuń na zawsze').tap();
  await expect(heading(page, 'Konto usunięte')).toBeVisible();
  await expectText(page, /ćwiczyłaś z\snami, Ania\.$/);
  for (const table of ['profiles', 'user_preferences', 'v_active_programs', 'user_rewards']) {
    expect(await account.readRows(table)).toEqual([]);
  }
  expect(await listPhotos(account)).toEqual([]);

  await page.keyboard.press('Escape');
  await expect(field(page, 'Twój adres e-mail')).toHaveValue('');
  await expect(page.getByText('Wylogowaliśmy Cię na tym telefonie')).toHaveCount(0);
  // The history of the browser still contains the screen with the user's data.
  await page.goBack();
  await expect(page).toHaveURL(/\/start$/);
});

test('the user can subscribe to the newsletter after its service was unavailable', async ({ page, account: _ }) => {
  const NEWSLETTER_URL = '**/functions/v1/marketing-consent';
  await page.route(NEWSLETTER_URL, (route) => route.abort());
  await page.goto('/profile');
  await expectText(page, /^Nie udało się sprawdzić zapisu na\snewsletter/);
  await page.unroute(NEWSLETTER_URL);
  await page.getByRole('tab', { name: 'Plany' }).tap();
  await page.getByRole('tab', { name: 'Profil' }).tap();

  await page.route(NEWSLETTER_URL, (route) => (route.request().method() === 'POST' ? route.abort() : route.continue()));
  await button(page, 'Zapisz mnie').tap();
  await expectText(page, 'Nie udało się zapisać. Sprawdź internet i spróbuj jeszcze raz.');
  await page.unroute(NEWSLETTER_URL);
  await button(page, 'Zapisz mnie').tap();
  await expect(heading(page, 'Newsletter włączony')).toBeVisible();
  await page.reload();
  await page.getByRole('link', { name: 'Jak się wypisać?' }).tap();
  await button(page, 'Rozumiem').tap();
  await expect(heading(page, 'Newsletter włączony')).toBeVisible();
});

test('allowing notifications at one switch also updates the rest of the screen', async ({ page, account }) => {
  await createLiveTraining(account, { startsInMinutes: 300 });
  await setDevice(page, { notifications: 'ask' });
  await page.goto('/profile/reminders');
  await expect(page.getByText('Powiadomienia są wyłączone w telefonie.')).toBeVisible();
  await page.getByRole('switch', { name: 'Przypominaj o treningu' }).tap();
  await button(page, 'Gotowe').tap();
  await expect(page.getByText('Powiadomienia są wyłączone w telefonie.')).toBeHidden();
});

test('turns on the reminders when the user returns from the settings and has allowed notifications', async ({
  page,
  account,
}) => {
  await account.setPlanHistory({ plan: 6, started: 1 });
  await setDevice(page, { notifications: 'blocked' });
  await page.goto('/profile');
  await page.getByRole('button', { name: 'Przypomnienia. Powiadomienia są wyłączone' }).tap();
  await expect(page.getByRole('switch', { name: 'Przypominaj o treningu' })).toBeDisabled();
  await button(page, 'Otwórz ustawienia telefonu').tap();
  await setDevice(page, { notifications: 'granted' });
  await setPageVisibility(page, 'hidden');
  await setPageVisibility(page, 'visible');
  await expect(heading(page, 'O której Ci przypominać?')).toBeVisible();
  await button(page, 'Gotowe').tap();
  await expectText(page, /^Gotowe\s✓ W\sdni treningowe przypomnimy Ci o\s18:00\. Najbliższe: /);
  await button(page, 'Wróć').tap();
  await page.getByRole('button', { name: 'Przypomnienia. W dni treningowe, 18:00' }).tap();
  await page.getByRole('switch', { name: 'Przypominaj o treningu' }).tap();
  await expectText(page, 'Przypomnienia są wyłączone');
  await button(page, 'Wróć').tap();
  await expect(page.getByRole('button', { name: 'Przypomnienia. Wyłączone' })).toBeVisible();
});

test('the keyboard focus moves to the title of a new screen, and back to the button that has opened it', async ({
  page,
  account: _,
}) => {
  await page.goto('/profile');
  await button(page, 'Odznaki').press('Enter');
  await expect(heading(page, 'Odznaki')).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(button(page, 'Odznaki')).toBeFocused();
});
