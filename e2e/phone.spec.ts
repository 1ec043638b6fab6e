/*
 * Drives the app on a simulated Android phone through the Polish texts on its screen. Tests wait
 * for a text, tap or type, and then use `runCommand` to read what the screen doesn't show, such as
 * playing media, scheduled reminders and errors. Four of the five tests begin with
 * `openSignedInPhone`, which prepares an account in the backend and then signs in through the
 * app's own form. State that changes with a delay is polled rather than read once.
 */
import { openPhone } from './phone/phone';
import { Account, expect, readSignInCode, test } from './support';

/** Opens the app on a simulated phone and signs in a user who has just started a plan. */
async function openSignedInPhone(appUrl = '') {
  const account = await Account.create();
  // The plan history is set before the app opens, so it already exists when the user signs in.
  await account.setPlanHistory({ plan: 1, started: 0 });
  const phone = await openPhone(appUrl);

  await phone.waitForText('Twój adres e-mail');
  await phone.type(account.email);
  await phone.tap('Dalej');
  await phone.waitForText('Wpisz kod z maila');
  await phone.type(await readSignInCode(account.email));
  await phone.waitForText('Na dziś');
  // The account is returned along with the phone, so a test can read the rows of the same user.
  return { ...phone, account };
}

test('on Android, a screen reader reads the label of a text field instead of its placeholder', async ({ baseURL }) => {
  const phone = await openPhone(baseURL ?? '');
  // The comparison covers the whole list, so an additional field or one named by its placeholder
  // would fail the test.
  await expect.poll(() => phone.runCommand('readFieldNames')).toEqual(['Twój adres e-mail']);
  phone.close();
});

test('on Android, the user signs in, starts a training and leaves it', async ({ baseURL }) => {
  const phone = await openSignedInPhone(baseURL);

  await phone.tap('Rozpocznij trening');
  // The same label is tapped twice: first to open the training, then to start it. Waiting for the
  // time display keeps the second tap from hitting the first button again.
  await phone.waitForText('0:00 / 11:30');
  await phone.tap('Rozpocznij trening');
  // The video and the music are playing.
  await expect.poll(() => phone.runCommand('countPlayingMedia')).toBe(2);
  await phone.waitForText('Przerwa');
  await phone.tap('Zamknij');
  await phone.tap('Nie zapisuj postępu');
  await expect.poll(() => phone.runCommand('countPlayingMedia')).toBe(0);

  expect(await phone.runCommand('readErrors')).toEqual([]);
  phone.close();
});

test('on Android, the user completes a training and sets a reminder for the next one', async ({ baseURL }) => {
  const phone = await openSignedInPhone(baseURL);
  await phone.tap('Rozpocznij trening');
  await phone.waitForText('0:00 / 11:30');
  await phone.tap('Rozpocznij trening');
  await phone.tap('Pomiń przerwę');
  await phone.tap('Pomiń przerwę');
  await phone.waitForText('Następny trening: Dzień 3');
  await expect.poll(() => phone.runCommand('countPlayingMedia')).toBe(0);
  // Exactly one row is expected, so saving the completion twice would also fail.
  expect(await phone.account.readRows('training_completions')).toHaveLength(1);

  await phone.tap('Włącz przypomnienia');
  await phone.waitForText('07:05');
  await phone.tap('Gotowe');
  const nextTrainingAt = new Date();
  // The plan started today, so day 3 is two days away. `setDate` carries over into the next month:
  // January 31 plus 2 becomes February 2.
  nextTrainingAt.setDate(nextTrainingAt.getDate() + 2);
  nextTrainingAt.setHours(7, 5, 0, 0);
  const readReminderTimestamps = async () =>
    (await phone.runCommand('readReminders')).map(({ trigger }) => trigger.timestamp);
  // While no reminder exists, `Math.min()` gives Infinity, so polling goes on until the earliest
  // one matches to the millisecond.
  await expect.poll(async () => Math.min(...(await readReminderTimestamps()))).toBe(+nextTrainingAt);
  expect(await phone.runCommand('readErrors')).toEqual([]);
  phone.close();
});

test('on Android, reminders are scheduled for the time from the time picker, and removed at sign-out', async ({
  baseURL,
}) => {
  const phone = await openSignedInPhone(baseURL);
  await phone.tap('Profil');
  await phone.tap('Przypomnienia');
  await phone.tap('Przypominaj o treningu');
  await phone.waitForText('O której Ci przypominać?');
  await expect.poll(() => phone.runCommand('readAnnouncements')).toContain('O której Ci przypominać?');
  await phone.waitForText('07:05');
  await phone.tap('Gotowe');
  // `toTimeString` begins with the local time, such as "07:05:00", and the first five characters
  // give "07:05".
  const readReminderTimesOfDay = async () =>
    (await phone.runCommand('readReminders')).map(({ trigger }) =>
      new Date(trigger.timestamp).toTimeString().slice(0, 5),
    );
  await expect.poll(readReminderTimesOfDay).toContain('07:05');

  await phone.tap('Wróć');
  await phone.tap('Wyloguj się');
  await phone.tap('Tak, wyloguj mnie');
  await expect.poll(readReminderTimesOfDay).toEqual([]);
  expect(await phone.runCommand('readErrors')).toEqual([]);
  phone.close();
});

test('on Android, the user finds a second plan, starts it and opens the list of its days', async ({ baseURL }) => {
  const phone = await openSignedInPhone(baseURL);
  await phone.tap('Pomóż mi wybrać plan');
  await phone.waitForText('Od czego chcesz rozpocząć?');
  await phone.tap('Brzuch');
  await phone.waitForText('Plany na brzuch');
  await phone.tap('Mocny brzuch');
  await phone.waitForText('Co musisz wiedzieć');
  await phone.tap('Rozpocznij ten plan');
  await phone.waitForText('Rozpoczynamy');
  await phone.tap('Rozpoczynamy');
  await phone.tap('Wszystkie dni planu');
  await phone.waitForText('Tydzień 2');
  expect(await phone.runCommand('readErrors')).toEqual([]);
  phone.close();
});
