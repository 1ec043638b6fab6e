import { writeFileSync } from 'node:fs';
import { call } from './account';
import { addLiveDay } from './liveDay';
import {
  Account,
  expect,
  holdBack,
  loseAnswer,
  newAddress,
  type Page,
  readCode,
  setDevice,
  startTraining,
  test,
  turnTo,
} from './support';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const heading = (page: Page, name: string) => page.getByRole('heading', { name });
const field = (page: Page, name: string) => page.getByRole('textbox', { name });
/** A toast stands there twice, once for the screen reader. */
const says = (page: Page, text: string | RegExp) => expect(page.getByText(text).first()).toBeVisible();

const profileOf = async (her: Account) => (await her.read('profiles'))[0];

/** The files in her folder of photos. */
const photosOf = ({ session }: Account): Promise<{ name: string }[]> =>
  call('/storage/v1/object/list/avatars', { prefix: session.user.id, limit: 100 }, session.access_token);

async function openData(page: Page) {
  await page.goto('/profile');
  await page.getByRole('button', { name: /^Ania Test/ }).tap();
  await expect(heading(page, 'Twoje dane')).toBeVisible();
}

test('she corrects her data, and is asked once before unsaved changes are lost', async ({ page, her }) => {
  await openData(page);
  await field(page, 'Imię').fill(' Żaneta ');
  await page.getByRole('radio', { name: 'Kobieta' }).tap();
  await field(page, 'Rok urodzenia').fill('2020');
  await says(page, /^Wpisz rok od/);
  await expect(button(page, 'Zapisz')).toBeDisabled();
  await field(page, 'Rok urodzenia').fill('1970');
  await field(page, 'Waga (kg)').pressSequentially('60,');
  await expect(page.getByText(/^Wpisz wagę/)).toHaveCount(0);
  await field(page, 'Waga (kg)').pressSequentially('5');

  // The first attempt finds no network: nothing that she typed is lost.
  await page.route('**/rest/v1/profiles*', (route) => route.abort(), { times: 1 });
  await button(page, 'Zapisz').tap();
  await expect(page.getByText('Brak internetu. Sprawdź połączenie i spróbuj jeszcze raz.')).toBeInViewport();
  await button(page, 'Zapisz').tap();
  await says(page, 'Zapisano ✓');
  expect(await profileOf(her)).toMatchObject({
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
  expect(await profileOf(her)).toMatchObject({ last_name: 'Nowak', weight_kg: null });

  await page.getByRole('button', { name: /^Żaneta Nowak/ }).tap();
  await expect(field(page, 'Waga (kg)')).toHaveValue('');
  await field(page, 'Imię').fill('Ktoś');
  await field(page, 'Imię').blur();
  await page.keyboard.press('Escape');
  await button(page, 'Nie zapisuj').tap();
  await expect(page.getByRole('button', { name: /^Żaneta Nowak/ })).toBeVisible();
});

test('the second of two quick taps on Back closes no second screen', async ({ page, her: _ }) => {
  await openData(page);
  await button(page, 'Zmień').tap();
  await expect(field(page, 'Nowy adres e-mail')).toBeVisible();
  await button(page, 'Wróć').dblclick();
  await page.waitForLoadState('networkidle');
  await expect(page).toHaveURL('/profile/edit');
});

test('after a training that came in between, she is asked about her unsaved data on the way home', async ({
  page,
  her,
}) => {
  await her.hasHistory({ plan: 6, started: 0 });
  await openData(page);
  await field(page, 'Nazwisko').fill('Nowak');
  // The reminder of her training comes while she types.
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
  await expect(page).toHaveURL(/\/(award)?$/); // her first badge may be there already
  expect(await profileOf(her)).toMatchObject({ last_name: 'Nowak' });
});

test('who never gave her last name is asked for it before the rest can be saved', async ({ page, her }) => {
  await her.change('profiles', 'id', { last_name: null });
  await page.goto('/profile/edit');
  await field(page, 'Wzrost (cm)').fill('165');
  await says(page, 'Wpisz nazwisko.');
  await expect(button(page, 'Zapisz')).toBeDisabled();
});

test('her data that a dead line kept back can be asked for again', async ({ page, her: _ }) => {
  await page.route('**/rest/v1/profiles*', (route) => route.abort());
  await page.goto('/profile/edit');
  await expect(button(page, 'Spróbuj ponownie')).toBeVisible();
  await page.unroute('**/rest/v1/profiles*');
  await button(page, 'Spróbuj ponownie').tap();
  await expect(field(page, 'Imię')).toHaveValue('Ania');

  // A change that she took back leaves no message behind for the next one.
  await page.route('**/rest/v1/profiles*', (route) => route.abort(), { times: 1 });
  await field(page, 'Imię').fill('Ola');
  await button(page, 'Zapisz').tap();
  await says(page, /^Brak internetu/);
  await field(page, 'Imię').fill('Ania');
  await field(page, 'Imię').fill('Ula');
  await expect(button(page, 'Zapisz')).toBeEnabled();
  await expect(page.getByText(/^Brak internetu/)).toHaveCount(0);
});

test('what changed elsewhere since this phone read her data is not undone by her next change', async ({
  page,
  her,
}) => {
  await her.change('profiles', 'id', { height_cm: 165 });
  await openData(page);
  await expect(field(page, 'Wzrost (cm)')).toHaveValue('165');
  await her.change('profiles', 'id', { height_cm: 170 });

  const answer = await holdBack(page, '**/rest/v1/profiles*');
  await page.reload();
  await expect(field(page, 'Wzrost (cm)')).toHaveValue('165');
  await field(page, 'Nazwisko').fill('Nowak');
  answer();
  await expect(field(page, 'Wzrost (cm)')).toHaveValue('170');
  await button(page, 'Zapisz').tap();
  await says(page, 'Zapisano ✓');
  expect(await profileOf(her)).toMatchObject({ last_name: 'Nowak', height_cm: 170 });
});

/** A picture as large as a good camera makes it: plain points behind a short head. */
function hugePicture(side = 3200) {
  const picture = Buffer.alloc(54 + 3 * side * side);
  picture.write('BM');
  picture.writeUInt32LE(54, 10);
  picture.writeUInt32LE(40, 14);
  picture.writeUInt32LE(side, 18);
  picture.writeUInt32LE(side, 22);
  picture.writeUInt16LE(1, 26);
  picture.writeUInt16LE(24, 28);
  return picture;
}

async function choosePhoto(page: Page, name: string, content: Buffer | string) {
  // The browser reads a file at once, but takes a minute for a large picture that it is sent.
  const file = test.info().outputPath(name);
  writeFileSync(file, content);
  await button(page, 'Zmień zdjęcie profilowe').tap();
  const chooser = page.waitForEvent('filechooser');
  await button(page, 'Wybierz z galerii').tap();
  await (await chooser).setFiles(file);
}

test("the browser's Back asks about unsaved changes, too, wherever she came from", async ({ page, her: _ }) => {
  await page.goto('/');
  await page.getByRole('tab', { name: 'Profil' }).tap();
  await page.getByRole('button', { name: /^Ania Test/ }).tap();
  await field(page, 'Nazwisko').fill('Nowak');
  // The browser itself asks before it loads the page anew.
  const asked = page.waitForEvent('dialog');
  await page.evaluate(() => setTimeout(() => location.reload()));
  await (await asked).dismiss();
  await expect(field(page, 'Nazwisko')).toHaveValue('Nowak');
  await page.evaluate(() => history.back());
  await expect(heading(page, 'Zapisać zmiany?')).toBeVisible();
  await expect(page).toHaveURL('/profile/edit');
  await button(page, 'Nie zapisuj').tap();
  await expect(page).toHaveURL('/profile');
});

test('her photo changes, survives what is no photo and a cut line, and goes when she wants', async ({ page, her }) => {
  await setDevice(page, { cameraRefused: true });
  await openData(page);
  await button(page, 'Zmień zdjęcie profilowe').tap();
  await button(page, 'Zrób zdjęcie').tap();
  await says(page, 'Aby zrobić zdjęcie, zezwól na dostęp do aparatu w ustawieniach telefonu.');
  await choosePhoto(page, 'lato.bmp', hugePicture());
  await says(page, 'Zdjęcie profilowe zostało zaktualizowane');
  const [first] = await photosOf(her);
  const { avatar_url: address } = await profileOf(her);
  expect(address).toContain(first?.name);
  expect(Number((await fetch(address)).headers.get('content-length'))).toBeLessThan(500_000);

  await choosePhoto(page, 'notatki.jpg', 'to nie jest zdjęcie');
  await says(page, 'Nie udało się otworzyć zdjęć. Spróbuj ponownie.');
  await page.route('**/storage/v1/object/avatars/**', (route) => route.abort(), { times: 1 });
  await choosePhoto(page, 'zima.bmp', hugePicture(200));
  await says(page, 'Brak internetu. Sprawdź połączenie i spróbuj jeszcze raz.');
  expect((await profileOf(her)).avatar_url).toBe(address);

  await choosePhoto(page, 'zima.bmp', hugePicture(200));
  await expect.poll(async () => (await photosOf(her)).map(({ name }) => name)).not.toContain(first?.name);
  expect(await photosOf(her)).toHaveLength(1);

  await button(page, 'Zmień zdjęcie profilowe').tap();
  await button(page, 'Usuń zdjęcie').tap();
  await expect.poll(() => photosOf(her)).toEqual([]);
  expect((await profileOf(her)).avatar_url).toBeNull();
});

test('a photo that takes long never becomes that of the next user of the phone', async ({ page, her: _ }) => {
  const next = await Account.create();
  const letPhotoThrough = await holdBack(page, '**/storage/v1/object/avatars/**');
  await openData(page);
  await choosePhoto(page, 'lato.bmp', hugePicture(200));
  await button(page, 'Wróć').tap();
  await button(page, 'Wyloguj się').tap();
  await button(page, 'Tak, wyloguj mnie').tap();
  await field(page, 'Twój adres e-mail').fill(next.email);
  await button(page, 'Dalej').tap();
  await expect(heading(page, 'Wpisz kod z maila')).toBeVisible();
  await field(page, 'Kod z maila, 6 cyfr').fill(await readCode(next.email));
  await expect(page.getByText(/Cześć, Ania/)).toBeVisible();
  const uploaded = page.waitForResponse('**/storage/v1/object/avatars/**');
  letPhotoThrough();
  await uploaded;
  // What the photo would change is sent before this.
  await page.getByRole('tab', { name: 'Profil' }).tap();
  await page.getByRole('button', { name: /^Ania Test/ }).tap();
  await field(page, 'Imię').fill('Ewa');
  await button(page, 'Zapisz').tap();
  await says(page, 'Zapisano ✓');
  expect(await profileOf(next)).toMatchObject({ first_name: 'Ewa', avatar_url: null });
});

test('her account moves to another address with the code from the mail', async ({ page, her }) => {
  const taken = newAddress();
  await call('/auth/v1/otp', { email: taken, create_user: true });
  await openData(page);
  await button(page, 'Zmień').tap();
  await field(page, 'Nowy adres e-mail').fill(` ${her.email.toUpperCase()} `);
  await expect(button(page, 'Wyślij kod')).toBeDisabled();
  await field(page, 'Nowy adres e-mail').fill(taken);
  await button(page, 'Wyślij kod').tap();
  await says(page, 'Ten adres należy już do innego konta. Wpisz inny.');

  // A mistyped address is given up like this; the next one is the right one.
  await field(page, 'Nowy adres e-mail').fill(newAddress());
  await button(page, 'Wyślij kod').tap();
  await button(page, 'Anuluj zmianę').tap();
  await button(page, 'Zmień').tap();
  const email = newAddress();
  await field(page, 'Nowy adres e-mail').fill(email);
  await button(page, 'Wyślij kod').tap();
  await expect(heading(page, 'Wpisz kod z maila')).toBeVisible();

  // The phone closes the app while she reads her mail.
  await page.goto('/profile/edit');
  await button(page, 'Zmień').tap();
  const code = await readCode(email);
  await field(page, 'Kod z maila, 6 cyfr').fill(code === '000000' ? '111111' : '000000');
  await says(page, 'Ten kod nie pasuje albo wygasł. Weź kod z najnowszego maila.');
  await expect(field(page, 'Kod z maila, 6 cyfr')).toHaveValue('');
  // The right one counts, though its answer is lost.
  await page.route('**/auth/v1/verify*', loseAnswer, { times: 1 });
  await field(page, 'Kod z maila, 6 cyfr').fill(code);
  await says(page, /^Adres e-mail zmieniony\s✓$/);
  await button(page, 'Gotowe').tap();
  await expect(page.getByText(email)).toBeVisible();
  await page.reload();
  await expect(page.getByText(email)).toBeVisible();
});

test('she reads that her address has changed also when the answer to her code comes late', async ({ page, her: _ }) => {
  await page.clock.install();
  await openData(page);
  await button(page, 'Zmień').tap();
  const email = newAddress();
  await field(page, 'Nowy adres e-mail').fill(email);
  await button(page, 'Wyślij kod').tap();
  await expect(heading(page, 'Wpisz kod z maila')).toBeVisible();
  const answer = await holdBack(page, '**/auth/v1/verify*');
  await field(page, 'Kod z maila, 6 cyfr').fill(await readCode(email));
  await expect(button(page, 'Anuluj zmianę')).toBeDisabled();
  await page.clock.runFor(9000);
  await says(page, 'Brak internetu. Sprawdź połączenie i spróbuj jeszcze raz.');
  answer();
  await says(page, /^Adres e-mail zmieniony\s✓$/);
});

test('a ticket opens in her mail application, whole', async ({ page, her }) => {
  await setDevice(page, { linksFail: true });
  await page.goto('/profile/help');
  await page.getByRole('button', { name: /^Napisz do nas/ }).tap();
  await button(page, 'Przygotuj wiadomość').tap();
  await says(page, 'Wybierz kategorię');
  await says(page, 'Wiadomość musi mieć minimum 20 znaków');
  await page.getByRole('radio', { name: 'Treningi' }).tap();
  await field(page, 'Wiadomość').fill('Film & dźwięk stoją w miejscu.');
  await button(page, 'Przygotuj wiadomość').tap();
  await says(page, /^Nie udało się otworzyć poczty/);

  await setDevice(page, { linksFail: false });
  await button(page, 'Przygotuj wiadomość').tap();
  await says(page, 'Wiadomość gotowa');
  const [mail = ''] = await page.evaluate(() => globalThis.device?.opened ?? []);
  expect(decodeURIComponent(mail)).toContain('?subject=Zgłoszenie: Treningi&body=Film & dźwięk stoją w miejscu.\n');
  expect(decodeURIComponent(mail)).toContain(`Konto: ${her.session.user.id}`);
  await button(page, 'Gotowe').tap();
  await expect(heading(page, 'Pomoc i kontakt')).toBeVisible();
});

test('her account goes with all that was hers, and "deleted" is said only when it is true', async ({ page, her }) => {
  const photo = await fetch(
    `${process.env.BACKEND_URL ?? 'http://127.0.0.1:54321'}/storage/v1/object/avatars/${her.session.user.id}/1.png`,
    {
      method: 'POST',
      headers: { authorization: `Bearer ${her.session.access_token}`, 'content-type': 'image/png' },
      body: 'x',
    },
  );
  expect(photo.ok).toBe(true);
  await her.hasHistory({ plan: 6, started: 1, done: [[601, 1]] });
  await page.goto('/account-deleted?firstName=Ania');
  await expect(page).toHaveURL('/');
  await openData(page);
  const lastEmail = JSON.stringify({ state: { email: her.email }, version: 0 });
  await page.evaluate((kept) => localStorage.setItem('auth-last-email', kept), lastEmail);
  await button(page, 'Usuń konto').tap();
  await says(page, /^Stracisz 1 zrobiony trening/);
  await button(page, 'Usuń konto').tap();
  await page.route('**/functions/v1/delete-account', (route) => route.abort(), { times: 1 });
  await button(page, 'Tak, usuń na zawsze').tap();
  await says(page, /^Nie udało się usunąć konta/);
  expect(await profileOf(her)).toMatchObject({ first_name: 'Ania' });

  // This time only the answer is lost.
  await page.route('**/functions/v1/delete-account', loseAnswer, { times: 1 });
  await button(page, 'Usuń konto').tap();
  await button(page, 'Tak, usuń na zawsze').tap();
  await expect(heading(page, 'Konto usunięte')).toBeVisible();
  await says(page, /ćwiczyłaś z\snami, Ania\.$/);
  for (const table of ['profiles', 'user_preferences', 'v_active_programs', 'user_rewards']) {
    expect(await her.read(table)).toEqual([]);
  }
  expect(await photosOf(her)).toEqual([]);

  await page.keyboard.press('Escape');
  await expect(field(page, 'Twój adres e-mail')).toHaveValue('');
  await expect(page.getByText('Wylogowaliśmy Cię na tym telefonie')).toHaveCount(0);
  // The browser still knows the way to her data.
  await page.goBack();
  await expect(page).toHaveURL(/\/start$/);
});

test('she joins the newsletter, though the service is away at first', async ({ page, her: _ }) => {
  const SERVICE = '**/functions/v1/marketing-consent';
  await page.route(SERVICE, (route) => route.abort());
  await page.goto('/profile');
  await says(page, /^Nie udało się sprawdzić zapisu na\snewsletter/);
  await page.unroute(SERVICE);
  await page.getByRole('tab', { name: 'Plany' }).tap();
  await page.getByRole('tab', { name: 'Profil' }).tap();

  await page.route(SERVICE, (route) => (route.request().method() === 'POST' ? route.abort() : route.continue()));
  await button(page, 'Zapisz mnie').tap();
  await says(page, 'Nie udało się zapisać. Sprawdź internet i spróbuj jeszcze raz.');
  await page.unroute(SERVICE);
  await button(page, 'Zapisz mnie').tap();
  await expect(heading(page, 'Newsletter włączony')).toBeVisible();
  await page.reload();
  await page.getByRole('link', { name: 'Jak się wypisać?' }).tap();
  await button(page, 'Rozumiem').tap();
  await expect(heading(page, 'Newsletter włączony')).toBeVisible();
});

test('notifications that she allows at one switch are known at the others', async ({ page, her }) => {
  await addLiveDay(her, { startsIn: 300 });
  await setDevice(page, { notifications: 'ask' });
  await page.goto('/profile/reminders');
  await expect(page.getByText('Powiadomienia są wyłączone w telefonie.')).toBeVisible();
  await page.getByRole('switch', { name: 'Przypominaj o treningu' }).tap();
  await button(page, 'Gotowe').tap();
  await expect(page.getByText('Powiadomienia są wyłączone w telefonie.')).toBeHidden();
});

test('a reminder that she wants comes on as soon as the phone allows it', async ({ page, her }) => {
  await her.hasHistory({ plan: 6, started: 1 });
  await setDevice(page, { notifications: 'blocked' });
  await page.goto('/profile');
  await page.getByRole('button', { name: 'Przypomnienia. Powiadomienia są wyłączone' }).tap();
  await expect(page.getByRole('switch', { name: 'Przypominaj o treningu' })).toBeDisabled();
  await button(page, 'Otwórz ustawienia telefonu').tap();
  await setDevice(page, { notifications: 'granted' });
  await turnTo(page, 'hidden');
  await turnTo(page, 'visible');
  await expect(heading(page, 'O której Ci przypominać?')).toBeVisible();
  await button(page, 'Gotowe').tap();
  await says(page, /^Gotowe\s✓ W\sdni treningowe przypomnimy Ci o\s18:00\. Najbliższe: /);
  await button(page, 'Wróć').tap();
  await page.getByRole('button', { name: 'Przypomnienia. W dni treningowe, 18:00' }).tap();
  await page.getByRole('switch', { name: 'Przypominaj o treningu' }).tap();
  await says(page, 'Przypomnienia są wyłączone');
  await button(page, 'Wróć').tap();
  await expect(page.getByRole('button', { name: 'Przypomnienia. Wyłączone' })).toBeVisible();
});

test('keys come to the title of what they open, and back to the button that opened it', async ({ page, her: _ }) => {
  await page.goto('/profile');
  await button(page, 'Odznaki').press('Enter');
  await expect(heading(page, 'Odznaki')).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(button(page, 'Odznaki')).toBeFocused();
});
