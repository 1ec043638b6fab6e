import { openPhone } from './phone/phone';
import { Account, expect, readCode, test } from './support';

async function signIn(app = '') {
  const her = await Account.create();
  await her.hasHistory({ plan: 1, started: 0 });
  const phone = await openPhone(app);

  await phone.sees('Twój adres e-mail');
  await phone.type(her.email);
  await phone.tap('Dalej');
  await phone.sees('Wpisz kod z maila');
  await phone.type(await readCode(her.email));
  await phone.sees('Na dziś');
  return { ...phone, her };
}

test('the screen reader of a phone names a field also while it shows an example', async ({ baseURL }) => {
  const phone = await openPhone(baseURL ?? '');
  await expect.poll(() => phone.ask('readFieldNames')).toEqual(['Twój adres e-mail']);
  phone.close();
});

test("on a phone's own code she signs in and trains", async ({ baseURL }) => {
  const phone = await signIn(baseURL);

  await phone.tap('Rozpocznij trening');
  await phone.sees('0:00 / 11:30');
  await phone.tap('Rozpocznij trening');
  // The film and the music.
  await expect.poll(() => phone.ask('countPlaying')).toBe(2);
  await phone.sees('Przerwa');
  await phone.tap('Zamknij');
  await phone.tap('Nie zapisuj postępu');
  await expect.poll(() => phone.ask('countPlaying')).toBe(0);

  expect(await phone.ask('readTroubles')).toEqual([]);
  phone.close();
});

test('on the phone she trains to the end, is celebrated and reminded of her next training', async ({ baseURL }) => {
  const phone = await signIn(baseURL);
  await phone.tap('Rozpocznij trening');
  await phone.sees('0:00 / 11:30');
  await phone.tap('Rozpocznij trening');
  await phone.tap('Pomiń przerwę');
  await phone.tap('Pomiń przerwę');
  await phone.sees('Następny trening: Dzień 3');
  await expect.poll(() => phone.ask('countPlaying')).toBe(0);
  expect(await phone.her.read('training_completions')).toHaveLength(1);

  await phone.tap('Włącz przypomnienia');
  await phone.sees('07:05');
  await phone.tap('Gotowe');
  const next = new Date();
  next.setDate(next.getDate() + 2);
  next.setHours(7, 5, 0, 0);
  const times = async () => (await phone.ask('readReminders')).map(({ trigger }) => trigger.timestamp);
  await expect.poll(async () => Math.min(...(await times()))).toBe(+next);
  expect(await phone.ask('readTroubles')).toEqual([]);
  phone.close();
});

test('the phone reminds her at the hour that she chooses on its clock', async ({ baseURL }) => {
  const phone = await signIn(baseURL);
  await phone.tap('Profil');
  await phone.tap('Przypomnienia');
  await phone.tap('Przypominaj o treningu');
  await phone.sees('O której Ci przypominać?');
  await expect.poll(() => phone.ask('readAnnounced')).toContain('O której Ci przypominać?');
  await phone.sees('07:05');
  await phone.tap('Gotowe');
  const hours = async () =>
    (await phone.ask('readReminders')).map(({ trigger }) => new Date(trigger.timestamp).toTimeString().slice(0, 5));
  await expect.poll(hours).toContain('07:05');

  await phone.tap('Wróć');
  await phone.tap('Wyloguj się');
  await phone.tap('Tak, wyloguj mnie');
  await expect.poll(hours).toEqual([]);
  expect(await phone.ask('readTroubles')).toEqual([]);
  phone.close();
});

test('on the phone she finds one more plan, starts it and reads its days', async ({ baseURL }) => {
  const phone = await signIn(baseURL);
  await phone.tap('Pomóż mi wybrać plan');
  await phone.sees('Od czego chcesz rozpocząć?');
  await phone.tap('Brzuch');
  await phone.sees('Plany na brzuch');
  await phone.tap('Mocny brzuch');
  await phone.sees('Co musisz wiedzieć');
  await phone.tap('Rozpocznij ten plan');
  await phone.sees('Rozpoczynamy');
  await phone.tap('Rozpoczynamy');
  await phone.tap('Wszystkie dni planu');
  await phone.sees('Tydzień 2');
  expect(await phone.ask('readTroubles')).toEqual([]);
  phone.close();
});
