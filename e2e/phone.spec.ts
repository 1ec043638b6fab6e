import { openPhone } from './phone/phone';
import { Account, expect, readCode, test } from './support';

test("on a phone's own code she signs in and trains", async ({ baseURL }) => {
  const her = await Account.create();
  await her.hasHistory({ plan: 1, started: 0 });
  const phone = await openPhone(baseURL ?? '');

  await phone.sees('Twój adres e-mail');
  await phone.type(her.email);
  await phone.tap('Dalej');
  await phone.sees('Wpisz kod z maila');
  await phone.type(await readCode(her.email));
  await phone.sees('Na dziś');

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
