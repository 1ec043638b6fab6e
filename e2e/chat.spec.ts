import { acceptChatRules, openChat, openSecondUserPage } from './liveChat';
import { controlLive, createExpiringSession, createLiveTraining } from './liveTraining';
import { type Account, expect, type Page, signIn, test } from './support';

const button = (page: Page, name: string) => page.getByRole('button', { name });

/** Creates a live training in which users do not have to wait between two messages. */
async function createLiveWithoutSlowMode(account: Account) {
  const live = await createLiveTraining(account, { startsInMinutes: 14 });
  await controlLive(live.training, { settings: { slowModeMs: 0 } });
  return live;
}

async function openChatAndAcceptRules(page: Page, trainingId: number) {
  await openChat(page, trainingId);
  await acceptChatRules(page);
}

async function sendMessage(page: Page, text: string) {
  await page.getByLabel('Wiadomość').fill(text);
  await page.keyboard.press('Enter');
}
const expectMessages = (page: Page, ...messages: string[]) =>
  expect
    .poll(() => page.getByRole('listitem').evaluateAll((rows) => rows.map((row) => row.ariaLabel)))
    .toEqual(messages);

test('both users see every message once and in the same order after a lost connection', async ({
  page,
  browser,
  account,
}) => {
  const { program, training } = await createLiveWithoutSlowMode(account);
  let isOffline = false;
  let closeConnection = async () => {};
  await page.routeWebSocket('**/v1/ws', async (socket) => {
    if (isOffline) return socket.close();
    socket.connectToServer();
    closeConnection = () => socket.close();
  });
  await openChatAndAcceptRules(page, training);
  const otherPage = await openSecondUserPage(browser, program);
  await openChatAndAcceptRules(otherPage, training);
  await sendMessage(page, 'Hej Kasiu!');
  await expectMessages(otherPage, 'Ania T.: Hej Kasiu!');

  isOffline = true;
  await closeConnection();
  await sendMessage(page, 'Jestem w windzie');
  await sendMessage(otherPage, 'Gdzie jesteś?');
  await expectMessages(otherPage, 'Ania T.: Hej Kasiu!', 'Kasia W.: Gdzie jesteś?');
  await expectMessages(page, 'Ania T.: Hej Kasiu!', 'Jestem w windzie, wysyłanie');
  isOffline = false;
  const messages = ['Ania T.: Hej Kasiu!', 'Kasia W.: Gdzie jesteś?', 'Ania T.: Jestem w windzie'];
  await expectMessages(page, ...messages);
  await expectMessages(otherPage, ...messages);

  // The chat server sends this message before a restart.
  await controlLive(training, { bye: { retryInMs: 1000 } });
  await sendMessage(otherPage, 'Już?');
  await expectMessages(page, ...messages, 'Kasia W.: Już?');
});

test('the chat continues after the access token was refreshed', async ({ page, account }) => {
  const { training } = await createLiveWithoutSlowMode(account);
  await signIn(page, createExpiringSession(account, 15));
  const refreshResponse = page.waitForResponse('**/token?grant_type=refresh_token');
  await openChatAndAcceptRules(page, training);
  await sendMessage(page, 'Przed');
  await expectMessages(page, 'Ania T.: Przed');
  expect((await refreshResponse).ok()).toBe(true);
  await sendMessage(page, 'Po');
  await expectMessages(page, 'Ania T.: Przed', 'Ania T.: Po');
});

test('opening the chat on a second device closes it on the first one, where the user can connect again', async ({
  page,
  browser,
  account,
}) => {
  const { training } = await createLiveWithoutSlowMode(account);
  const otherDeviceText = 'Czat jest otwarty na innym urządzeniu';
  await openChatAndAcceptRules(page, training);
  const otherPage = await browser.newPage();
  await signIn(otherPage, account);
  await openChatAndAcceptRules(otherPage, training);
  await expect(page.getByText(otherDeviceText)).toBeVisible();
  await button(page, 'Połącz ponownie').tap();
  await expect(otherPage.getByText(otherDeviceText)).toBeVisible();
  await sendMessage(page, 'Tu jestem');
  await expectMessages(page, 'Ania T.: Tu jestem');
});
