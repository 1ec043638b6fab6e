import { acceptRules, openChat, openKasia } from './liveChat';
import { addLiveDay, endingSession, moderate } from './liveDay';
import { type Account, expect, type Page, signIn, test } from './support';

const button = (page: Page, name: string) => page.getByRole('button', { name });

/** A live in which nobody waits between two messages. */
async function openRoom(her: Account) {
  const live = await addLiveDay(her, { startsIn: 14 });
  await moderate(live.training, { settings: { slowModeMs: 0 } });
  return live;
}

async function enter(page: Page, training: number) {
  await openChat(page, training);
  await acceptRules(page);
}

async function write(page: Page, text: string) {
  await page.getByLabel('Wiadomość').fill(text);
  await page.keyboard.press('Enter');
}
const reads = (page: Page, ...messages: string[]) =>
  expect
    .poll(() => page.getByRole('listitem').evaluateAll((rows) => rows.map((row) => row.ariaLabel)))
    .toEqual(messages);

test('whoever loses the line finds everything once, and in the same order, when she is back', async ({
  page,
  browser,
  her,
}) => {
  const { program, training } = await openRoom(her);
  let isLost = false;
  let loseLine = async () => {};
  await page.routeWebSocket('**/v1/ws', async (line) => {
    if (isLost) return line.close();
    line.connectToServer();
    loseLine = () => line.close();
  });
  await enter(page, training);
  const phone = await openKasia(browser, program);
  await enter(phone, training);
  await write(page, 'Hej Kasiu!');
  await reads(phone, 'Ania T.: Hej Kasiu!');

  isLost = true;
  await loseLine();
  await write(page, 'Jestem w windzie');
  await write(phone, 'Gdzie jesteś?');
  await reads(phone, 'Ania T.: Hej Kasiu!', 'Kasia W.: Gdzie jesteś?');
  await reads(page, 'Ania T.: Hej Kasiu!', 'Jestem w windzie, wysyłanie');
  isLost = false;
  const all = ['Ania T.: Hej Kasiu!', 'Kasia W.: Gdzie jesteś?', 'Ania T.: Jestem w windzie'];
  await reads(page, ...all);
  await reads(phone, ...all);

  // as the server says it before a restart
  await moderate(training, { bye: { retryInMs: 1000 } });
  await write(phone, 'Już?');
  await reads(page, ...all, 'Kasia W.: Już?');
});

test('her session is renewed in the middle, and the chat goes on', async ({ page, her }) => {
  const { training } = await openRoom(her);
  await signIn(page, endingSession(her, 15));
  const renewed = page.waitForResponse('**/token?grant_type=refresh_token');
  await enter(page, training);
  await write(page, 'Przed');
  await reads(page, 'Ania T.: Przed');
  expect((await renewed).ok()).toBe(true);
  await write(page, 'Po');
  await reads(page, 'Ania T.: Przed', 'Ania T.: Po');
});

test('a second phone takes the chat over, and she can take it back', async ({ page, browser, her }) => {
  const { training } = await openRoom(her);
  const elsewhere = 'Czat jest otwarty na innym urządzeniu';
  await enter(page, training);
  const phone = await browser.newPage();
  await signIn(phone, her);
  await enter(phone, training);
  await expect(page.getByText(elsewhere)).toBeVisible();
  await button(page, 'Połącz ponownie').tap();
  await expect(phone.getByText(elsewhere)).toBeVisible();
  await write(page, 'Tu jestem');
  await reads(page, 'Ania T.: Tu jestem');
});
