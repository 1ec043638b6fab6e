import { writeFileSync } from 'node:fs';
import { postToBackend } from './account';
import { createLiveTraining } from './liveTraining';
import {
  Account,
  expect,
  generateEmail,
  getButton,
  getHeading,
  holdRequests,
  loseResponse,
  type Page,
  readSignInCode,
  setDevice,
  setPageVisibility,
  startTraining,
  test,
} from './support';

const getTextField = (page: Page, name: string) => page.getByRole('textbox', { name });
/** Checks only the first match, because the page can also contain a hidden copy of the text for screen readers. */
const expectVisibleText = (page: Page, text: string | RegExp) => expect(page.getByText(text).first()).toBeVisible();

const readProfile = async (account: Account) => (await account.readRows('profiles'))[0];

/** Returns the files in the folder that contains the user's profile photos. */
const listProfilePhotos = ({ session }: Account): Promise<{ name: string }[]> =>
  postToBackend('/storage/v1/object/list/avatars', { prefix: session.user.id, limit: 100 }, session.access_token);

async function openUserData(page: Page) {
  await page.goto('/profile');
  await getButton(page, /^Ania Test/).tap();
  await expect(page.getByRole('main').getByRole('heading', { name: 'Twoje dane', level: 1 })).toBeVisible();
}

test('the user edits their data, and is asked before unsaved changes are lost', async ({ page, account }) => {
  await openUserData(page);
  await getTextField(page, 'Imię').fill(' Żaneta ');
  await page.getByRole('radio', { name: 'Kobieta' }).tap();
  await getTextField(page, 'Rok urodzenia').fill('2020');
  await expectVisibleText(page, /^Wpisz rok od/);
  await expect(getButton(page, 'Zapisz')).toBeDisabled();
  await getTextField(page, 'Rok urodzenia').fill('1970');
  await getTextField(page, 'Waga (kg)').pressSequentially('60,');
  await expect(page.getByText(/^Wpisz wagę/)).toHaveCount(0);
  await getTextField(page, 'Waga (kg)').pressSequentially('5');

  // The first attempt fails because of the network. The fields must keep what the user has typed.
  await page.route('**/rest/v1/profiles*', (route) => route.abort(), { times: 1 });
  await getButton(page, 'Zapisz').tap();
  await expect(page.getByText('Brak internetu. Sprawdź połączenie i spróbuj jeszcze raz.')).toBeInViewport();
  await getButton(page, 'Zapisz').tap();
  await expectVisibleText(page, 'Zapisano ✓');
  expect(await readProfile(account)).toMatchObject({
    first_name: 'Żaneta',
    gender: 'female',
    birth_year: 1970,
    weight_kg: 60.5,
  });

  await getTextField(page, 'Waga (kg)').fill('');
  await getTextField(page, 'Nazwisko').fill('Nowak');
  await getButton(page, 'Wróć').tap();
  await page.getByRole('alert').getByRole('button', { name: 'Zapisz' }).tap();
  await expect(getButton(page, /^Żaneta Nowak/)).toBeVisible();
  expect(await readProfile(account)).toMatchObject({ last_name: 'Nowak', weight_kg: null });

  await getButton(page, /^Żaneta Nowak/).tap();
  await expect(getTextField(page, 'Waga (kg)')).toHaveValue('');
  await getTextField(page, 'Imię').fill('Ktoś');
  await getTextField(page, 'Imię').blur();
  await page.keyboard.press('Escape');
  await getButton(page, 'Nie zapisuj').tap();
  await expect(getButton(page, /^Żaneta Nowak/)).toBeVisible();
});

test('a double tap on Back closes only one screen', async ({ page, account: _ }) => {
  await openUserData(page);
  await getButton(page, 'Zmień').tap();
  await expect(getTextField(page, 'Nowy adres e-mail')).toBeVisible();
  await getButton(page, 'Wróć').dblclick();
  await page.waitForLoadState('networkidle');
  await expect(page).toHaveURL('/profile/edit');
});

test('asks about unsaved data after a training that the user has opened from a reminder in between', async ({
  page,
  account,
}) => {
  await account.setPlanHistory({ plan: 6, started: 0 });
  await openUserData(page);
  await getTextField(page, 'Nazwisko').fill('Nowak');
  // While the user is editing their data, they tap a training reminder.
  const reminderId = 'training-reminder:now';
  await page.evaluate((reminder) => localStorage.setItem('scheduled-notifications', JSON.stringify([reminder])), {
    identifier: reminderId,
    at: Date.now(),
    content: { data: { trainingId: '601' } },
  });
  await setDevice(page, { tapped: reminderId });
  await expect(page).toHaveURL('/training/detail/601');
  await startTraining(page);
  await page.keyboard.press('Escape');
  await getButton(page, 'Zaznacz jako ukończony').tap();
  await expect(getHeading(page, 'Brawo, Ania!')).toBeVisible();
  await getButton(page, 'Gotowe').tap();
  await page.getByRole('alert').getByRole('button', { name: 'Zapisz' }).tap();
  await expect(page).toHaveURL(/\/(award)?$/); // the screen with the user's first badge can already be open
  expect(await readProfile(account)).toMatchObject({ last_name: 'Nowak' });
});

test('a user without a last name must enter it before other changes can be saved', async ({ page, account }) => {
  await account.change('profiles', 'id', { last_name: null });
  await page.goto('/profile/edit');
  await getTextField(page, 'Wzrost (cm)').fill('165');
  await expectVisibleText(page, 'Wpisz nazwisko.');
  await expect(getButton(page, 'Zapisz')).toBeDisabled();
});

test('the data of the user can be loaded again after a network error', async ({ page, account: _ }) => {
  await page.route('**/rest/v1/profiles*', (route) => route.abort());
  await page.goto('/profile/edit');
  await expect(getButton(page, 'Spróbuj ponownie')).toBeVisible();
  await page.unroute('**/rest/v1/profiles*');
  await getButton(page, 'Spróbuj ponownie').tap();
  await expect(getTextField(page, 'Imię')).toHaveValue('Ania');

  // The error message disappears when the user undoes the change that could not be saved.
  await page.route('**/rest/v1/profiles*', (route) => route.abort(), { times: 1 });
  await getTextField(page, 'Imię').fill('Ola');
  await getButton(page, 'Zapisz').tap();
  await expectVisibleText(page, /^Brak internetu/);
  await getTextField(page, 'Imię').fill('Ania');
  await getTextField(page, 'Imię').fill('Ula');
  await expect(getButton(page, 'Zapisz')).toBeEnabled();
  await expect(page.getByText(/^Brak internetu/)).toHaveCount(0);
});

test('saving a field does not overwrite another field that has changed on a different device', async ({
  page,
  account,
}) => {
  await account.change('profiles', 'id', { height_cm: 165 });
  await openUserData(page);
  await expect(getTextField(page, 'Wzrost (cm)')).toHaveValue('165');
  await account.change('profiles', 'id', { height_cm: 170 });

  const releaseRequests = await holdRequests(page, '**/rest/v1/profiles*');
  await page.reload();
  await expect(getTextField(page, 'Wzrost (cm)')).toHaveValue('165');
  await getTextField(page, 'Nazwisko').fill('Nowak');
  releaseRequests();
  await expect(getTextField(page, 'Wzrost (cm)')).toHaveValue('170');
  await getButton(page, 'Zapisz').tap();
  await expectVisibleText(page, 'Zapisano ✓');
  expect(await readProfile(account)).toMatchObject({ last_name: 'Nowak', height_cm: 170 });
});

/** Creates a black, square BMP image. By default, it is as large as a photo from a good camera. */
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

async function chooseProfilePhoto(page: Page, fileName: string, fileContent: Buffer | string) {
  // Sending the content of a large photo to the browser would take a minute. Sending a file path is much faster.
  const filePath = test.info().outputPath(fileName);
  writeFileSync(filePath, fileContent);
  await getButton(page, 'Zmień zdjęcie profilowe').tap();
  const fileChooser = page.waitForEvent('filechooser');
  await getButton(page, 'Wybierz z galerii').tap();
  await (await fileChooser).setFiles(filePath);
}

test('a reload and the Back button of the browser also ask about unsaved changes', async ({ page, account: _ }) => {
  await page.goto('/');
  await page.getByRole('tab', { name: 'Profil' }).tap();
  await getButton(page, /^Ania Test/).tap();
  await getTextField(page, 'Nazwisko').fill('Nowak');
  // The browser shows its own dialog before a reload.
  const reloadDialog = page.waitForEvent('dialog');
  await page.evaluate(() => setTimeout(() => location.reload()));
  await (await reloadDialog).dismiss();
  await expect(getTextField(page, 'Nazwisko')).toHaveValue('Nowak');
  await page.evaluate(() => history.back());
  await expect(getHeading(page, 'Zapisać zmiany?')).toBeVisible();
  await expect(page).toHaveURL('/profile/edit');
  await getButton(page, 'Nie zapisuj').tap();
  await expect(page).toHaveURL('/profile');
});

test('the user can replace and delete the profile photo, and keeps the old one if an upload fails', async ({
  page,
  account,
}) => {
  await setDevice(page, { cameraRefused: true });
  await openUserData(page);
  await getButton(page, 'Zmień zdjęcie profilowe').tap();
  await getButton(page, 'Zrób zdjęcie').tap();
  await expectVisibleText(page, 'Aby zrobić zdjęcie, zezwól na dostęp do aparatu w ustawieniach telefonu.');
  await chooseProfilePhoto(page, 'lato.bmp', createBitmap());
  await expectVisibleText(page, 'Zdjęcie profilowe zostało zaktualizowane');
  const [firstUploadedPhoto] = await listProfilePhotos(account);
  const { avatar_url: avatarUrl } = await readProfile(account);
  expect(avatarUrl).toContain(firstUploadedPhoto?.name);
  expect(Number((await fetch(avatarUrl)).headers.get('content-length'))).toBeLessThan(500_000);

  await chooseProfilePhoto(page, 'notatki.jpg', 'to nie jest zdjęcie');
  await expectVisibleText(page, 'Nie udało się otworzyć zdjęć. Spróbuj ponownie.');
  await page.route('**/storage/v1/object/avatars/**', (route) => route.abort(), { times: 1 });
  await chooseProfilePhoto(page, 'zima.bmp', createBitmap(200));
  await expectVisibleText(page, 'Brak internetu. Sprawdź połączenie i spróbuj jeszcze raz.');
  expect((await readProfile(account)).avatar_url).toBe(avatarUrl);

  await chooseProfilePhoto(page, 'zima.bmp', createBitmap(200));
  await expect
    .poll(async () => (await listProfilePhotos(account)).map(({ name }) => name))
    .not.toContain(firstUploadedPhoto?.name);
  expect(await listProfilePhotos(account)).toHaveLength(1);

  await getButton(page, 'Zmień zdjęcie profilowe').tap();
  await getButton(page, 'Usuń zdjęcie').tap();
  await expect.poll(() => listProfilePhotos(account)).toEqual([]);
  expect((await readProfile(account)).avatar_url).toBeNull();
});

test('a slow upload does not change the photo of the next user of the phone', async ({ page, account: _ }) => {
  const nextAccount = await Account.create();
  const releaseUpload = await holdRequests(page, '**/storage/v1/object/avatars/**');
  await openUserData(page);
  await chooseProfilePhoto(page, 'lato.bmp', createBitmap(200));
  await getButton(page, 'Wróć').tap();
  await getButton(page, 'Wyloguj się').tap();
  await getButton(page, 'Tak, wyloguj mnie').tap();
  await getTextField(page, 'Twój adres e-mail').fill(nextAccount.email);
  await getButton(page, 'Dalej').tap();
  await expect(getHeading(page, 'Wpisz kod z maila')).toBeVisible();
  await getTextField(page, 'Kod z maila, 6 cyfr').fill(await readSignInCode(nextAccount.email));
  await expect(page.getByText(/Cześć, Ania/)).toBeVisible();
  const uploadResponse = page.waitForResponse('**/storage/v1/object/avatars/**');
  releaseUpload();
  await uploadResponse;
  // If the app wrongly changed the new user's photo, it would do so before it saves the new name below.
  await page.getByRole('tab', { name: 'Profil' }).tap();
  await getButton(page, /^Ania Test/).tap();
  await getTextField(page, 'Imię').fill('Ewa');
  await getButton(page, 'Zapisz').tap();
  await expectVisibleText(page, 'Zapisano ✓');
  expect(await readProfile(nextAccount)).toMatchObject({ first_name: 'Ewa', avatar_url: null });
});

test('the user changes their email address with a code from an email', async ({ page, account }) => {
  const takenEmail = generateEmail();
  await postToBackend('/auth/v1/otp', { email: takenEmail, create_user: true });
  await openUserData(page);
  await getButton(page, 'Zmień').tap();
  await getTextField(page, 'Nowy adres e-mail').fill(` ${account.email.toUpperCase()} `);
  await expect(getButton(page, 'Wyślij kod')).toBeDisabled();
  await getTextField(page, 'Nowy adres e-mail').fill(takenEmail);
  await getButton(page, 'Wyślij kod').tap();
  await expectVisibleText(page, 'Ten adres należy już do innego konta. Wpisz inny.');

  // The user cancels the change because the address was wrong, and enters another one.
  await getTextField(page, 'Nowy adres e-mail').fill(generateEmail());
  await getButton(page, 'Wyślij kod').tap();
  await getButton(page, 'Anuluj zmianę').tap();
  await getButton(page, 'Zmień').tap();
  const newEmail = generateEmail();
  await getTextField(page, 'Nowy adres e-mail').fill(newEmail);
  await getButton(page, 'Wyślij kod').tap();
  await expect(getHeading(page, 'Wpisz kod z maila')).toBeVisible();

  // Simulates that the device has closed the app while the user was reading the email.
  await page.goto('/profile/edit');
  await getButton(page, 'Zmień').tap();
  const signInCode = await readSignInCode(newEmail);
  await getTextField(page, 'Kod z maila, 6 cyfr').fill(signInCode === '000000' ? '111111' : '000000');
  await expectVisibleText(page, 'Ten kod nie pasuje albo wygasł. Weź kod z najnowszego maila.');
  await expect(getTextField(page, 'Kod z maila, 6 cyfr')).toHaveValue('');
  // The server accepts the correct code, but its response is lost.
  await page.route('**/auth/v1/verify*', loseResponse, { times: 1 });
  await getTextField(page, 'Kod z maila, 6 cyfr').fill(signInCode);
  await expectVisibleText(page, /^Adres e-mail zmieniony\s✓$/);
  await getButton(page, 'Gotowe').tap();
  await expect(page.getByText(newEmail)).toBeVisible();
  await page.reload();
  await expect(page.getByText(newEmail)).toBeVisible();
});

test('shows that the email address has changed even if the response arrives after the timeout', async ({
  page,
  account: _,
}) => {
  await page.clock.install();
  await openUserData(page);
  await getButton(page, 'Zmień').tap();
  const newEmail = generateEmail();
  await getTextField(page, 'Nowy adres e-mail').fill(newEmail);
  await getButton(page, 'Wyślij kod').tap();
  await expect(getHeading(page, 'Wpisz kod z maila')).toBeVisible();
  const releaseRequests = await holdRequests(page, '**/auth/v1/verify*');
  await getTextField(page, 'Kod z maila, 6 cyfr').fill(await readSignInCode(newEmail));
  await expect(getButton(page, 'Anuluj zmianę')).toBeDisabled();
  await page.clock.runFor(9000);
  await expectVisibleText(page, 'Brak internetu. Sprawdź połączenie i spróbuj jeszcze raz.');
  releaseRequests();
  await expectVisibleText(page, /^Adres e-mail zmieniony\s✓$/);
});

test('a message to the support team opens in the email app with its complete text', async ({ page, account }) => {
  await setDevice(page, { linksFail: true });
  await page.goto('/profile/help');
  await getButton(page, /^Napisz do nas/).tap();
  await getButton(page, 'Przygotuj wiadomość').tap();
  await expectVisibleText(page, 'Wybierz kategorię');
  await expectVisibleText(page, 'Wiadomość musi mieć minimum 20 znaków');
  await page.getByRole('radio', { name: 'Treningi' }).tap();
  await getTextField(page, 'Wiadomość').fill('Film & dźwięk stoją w miejscu.');
  await getButton(page, 'Przygotuj wiadomość').tap();
  await expectVisibleText(page, /^Nie udało się otworzyć poczty/);

  await setDevice(page, { linksFail: false });
  await getButton(page, 'Przygotuj wiadomość').tap();
  await expectVisibleText(page, 'Wiadomość gotowa');
  const [mailtoUrl = ''] = await page.evaluate(() => globalThis.device?.opened ?? []);
  expect(decodeURIComponent(mailtoUrl)).toContain(
    '?subject=Zgłoszenie: Treningi&body=Film & dźwięk stoją w miejscu.\n',
  );
  expect(decodeURIComponent(mailtoUrl)).toContain(`Konto: ${account.session.user.id}`);
  await getButton(page, 'Gotowe').tap();
  await expect(getHeading(page, 'Pomoc i kontakt')).toBeVisible();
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
  await getButton(page, 'Usuń konto').tap();
  await expectVisibleText(page, /^Stracisz 1 zrobiony trening/);
  await getButton(page, 'Usuń konto').tap();
  await getButton(page, 'Nie, zostaję').last().tap();
  await expect(getButton(page, 'Tak, usuń na zawsze')).toHaveCount(0);
  await getButton(page, 'Usuń konto').tap();
  await page.route('**/functions/v1/delete-account', (route) => route.abort(), { times: 1 });
  await getButton(page, 'Tak, usuń na zawsze').tap();
  await expectVisibleText(page, /^Nie udało się usunąć konta/);
  expect(await readProfile(account)).toMatchObject({ first_name: 'Ania' });

  // This time the server deletes the account, and only the response is lost.
  await page.route('**/functions/v1/delete-account', loseResponse, { times: 1 });
  await getButton(page, 'Usuń konto').tap();
  await getButton(page, 'Tak, usuń na zawsze').tap();
  await expect(getHeading(page, 'Konto usunięte')).toBeVisible();
  await expectVisibleText(page, /ćwiczyłaś z\snami, Ania\.$/);
  for (const tableName of ['profiles', 'user_preferences', 'v_active_programs', 'user_rewards']) {
    expect(await account.readRows(tableName)).toEqual([]);
  }
  expect(await listProfilePhotos(account)).toEqual([]);

  await page.keyboard.press('Escape');
  await expect(getTextField(page, 'Twój adres e-mail')).toHaveValue('');
  await expect(page.getByText('Wylogowaliśmy Cię na tym telefonie')).toHaveCount(0);
  // The history of the browser still contains the screen with the user's data.
  await page.goBack();
  await expect(page).toHaveURL(/\/start$/);
});

test('the user can subscribe to the newsletter after its service was unavailable', async ({ page, account: _ }) => {
  const NEWSLETTER_URL = '**/functions/v1/marketing-consent';
  await page.route(NEWSLETTER_URL, (route) => route.abort());
  await page.goto('/profile');
  await expectVisibleText(page, /^Nie udało się sprawdzić zapisu na\snewsletter/);
  await page.unroute(NEWSLETTER_URL);
  await page.getByRole('tab', { name: 'Plany' }).tap();
  await page.getByRole('tab', { name: 'Profil' }).tap();

  await page.route(NEWSLETTER_URL, (route) => (route.request().method() === 'POST' ? route.abort() : route.continue()));
  await getButton(page, 'Zapisz mnie').tap();
  await expectVisibleText(page, 'Nie udało się zapisać. Sprawdź internet i spróbuj jeszcze raz.');
  await page.unroute(NEWSLETTER_URL);
  await getButton(page, 'Zapisz mnie').tap();
  await expect(getHeading(page, 'Newsletter włączony')).toBeVisible();
  await page.reload();
  await page.getByRole('link', { name: 'Jak się wypisać?' }).tap();
  await getButton(page, 'Rozumiem').tap();
  await expect(getHeading(page, 'Newsletter włączony')).toBeVisible();
});

test('allowing notifications with one switch also updates the rest of the screen', async ({ page, account }) => {
  await createLiveTraining(account, { startsInMinutes: 300 });
  await setDevice(page, { notifications: 'ask' });
  await page.goto('/profile/reminders');
  await expect(page.getByText('Powiadomienia są wyłączone w telefonie.')).toBeVisible();
  await page.getByRole('switch', { name: 'Przypominaj o treningu' }).tap();
  await getButton(page, 'Gotowe').tap();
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
  await getButton(page, 'Otwórz ustawienia telefonu').tap();
  await setDevice(page, { notifications: 'granted' });
  await setPageVisibility(page, 'hidden');
  await setPageVisibility(page, 'visible');
  await expect(getHeading(page, 'O której Ci przypominać?')).toBeVisible();
  await getButton(page, 'Gotowe').tap();
  await expectVisibleText(page, /^Gotowe\s✓ W\sdni treningowe przypomnimy Ci o\s18:00\. Najbliższe: /);
  await getButton(page, 'Wróć').tap();
  await page.getByRole('button', { name: 'Przypomnienia. W dni treningowe, 18:00' }).tap();
  await page.getByRole('switch', { name: 'Przypominaj o treningu' }).tap();
  await expectVisibleText(page, 'Przypomnienia są wyłączone');
  await getButton(page, 'Wróć').tap();
  await expect(page.getByRole('button', { name: 'Przypomnienia. Wyłączone' })).toBeVisible();
});

test('the keyboard focus moves to the title of a new screen, and back to the button that has opened it', async ({
  page,
  account: _,
}) => {
  await page.goto('/profile');
  await getButton(page, 'Odznaki').press('Enter');
  await expect(getHeading(page, 'Odznaki')).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(getButton(page, 'Odznaki')).toBeFocused();
});
