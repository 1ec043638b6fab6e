import type { Browser } from '@playwright/test';
import { addLiveDay, asOperator, moderate } from './liveDay';
import { Account, expect, type Page, setDevice, signIn, test } from './support';

const KEYBOARD = 300;

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
const list = (page: Page) => page.getByRole('list');
const message = (page: Page, text: string | RegExp) => list(page).getByRole('listitem').filter({ hasText: text });
const field = (page: Page) => page.getByRole('textbox', { name: 'Wiadomość' });

/** Takes part in the live, with the chat open. */
async function enter(page: Page, training: number) {
  await setDevice(page, { keyboardHeight: KEYBOARD });
  await page.goto(`/training/live/${training}`);
  await button(page, 'Dołącz do transmisji').tap();
  await button(page, 'Rozwiń czat').tap();
}

async function acceptRules(page: Page) {
  await button(page, 'Zaakceptuj zasady, aby pisać').tap();
  await button(page, 'Akceptuję').tap();
}

async function say(page: Page, text: string) {
  await field(page).tap();
  await field(page).fill(text);
  await button(page, 'Wyślij').tap();
}

/** Kasia trains along on a phone of her own. */
async function openKasia(browser: Browser, program: number) {
  const kasia = await Account.create();
  await kasia.change('profiles', 'id', { first_name: 'Kasia', last_name: 'Wójcik' });
  await asOperator('/rest/v1/program_runs', { user_id: kasia.session.user.id, program_id: program });
  const phone = await browser.newPage();
  await signIn(phone, kasia);
  return phone;
}

/** Holds a message until its actions come. */
async function hold(page: Page, text: string) {
  await expect(page.getByRole('dialog')).toBeHidden();
  const box = await message(page, text).boundingBox();
  await page.mouse.move((box?.x ?? 0) + 60, (box?.y ?? 0) + 10);
  await page.mouse.down();
  await expect(page.getByRole('dialog')).toBeVisible();
  await page.mouse.up();
}

test('two users talk, and one does not have to read the other', async ({ page, her, browser }) => {
  const { training, program } = await addLiveDay(her, { startsIn: -5 });
  await moderate(training, { settings: { slowModeMs: 0 } });
  const phone = await openKasia(browser, program);
  await enter(page, training);
  await enter(phone, training);
  await acceptRules(page);
  await acceptRules(phone);

  await say(page, 'Hej, kto dziś ćwiczy?');
  await expect(message(phone, 'Ania T. Hej, kto dziś ćwiczy?')).toBeVisible();
  await say(phone, 'Ja! I jeszcze raz ja.');
  await expect(message(page, 'Kasia W. Ja! I jeszcze raz ja.')).toBeVisible();
  await button(phone, 'Wyślij reakcję: serce').tap();
  await expect(page.getByText('💙')).toHaveCount(2);

  await say(phone, 'Kupcie u mnie!');
  await hold(page, 'Kupcie u mnie!');
  await button(page, 'Zgłoś wiadomość').tap();
  await expect(message(page, 'Kupcie u mnie!')).toBeHidden();
  await hold(page, 'I jeszcze raz ja.');
  await button(page, 'Ukryj wiadomości tej osoby').tap();
  await expect(message(page, 'Kasia')).toBeHidden();
  await say(phone, 'Nikt mnie nie czyta?');
  await expect(message(phone, 'Nikt mnie nie czyta?')).toBeVisible();

  await page.reload();
  await button(page, 'Dołącz do transmisji').tap();
  await button(page, 'Rozwiń czat').tap();
  await expect(message(page, 'Hej, kto')).toBeVisible();
  await expect(message(page, 'Kasia')).toBeHidden();
  await button(page, /Ukryto wiadomości 1 osoby/).tap();
  await button(page, 'Pokaż').tap();
  await expect(message(page, 'Nikt mnie nie czyta?')).toBeVisible();
  await expect(message(page, 'Kupcie u mnie!')).toBeHidden();
});
