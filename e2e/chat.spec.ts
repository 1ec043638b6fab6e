import { acceptChatRules, openChat, openSecondUserPage } from './liveChat';
import { controlLive, createLiveTraining } from './liveTraining';
import { type Account, expect, getButton, type Page, signIn, test } from './support';
import { createExpiringSession } from './tokens';

/** Creates a live training in which users do not have to wait between two messages. */
async function createLiveTrainingWithoutSlowMode(account: Account) {
  const liveTraining = await createLiveTraining(account, { startsInMinutes: 14 });
  await controlLive(liveTraining.training, { settings: { slowModeMs: 0 } });
  return liveTraining;
}

async function openChatAndAcceptRules(page: Page, trainingId: number) {
  await openChat(page, trainingId);
  await acceptChatRules(page);
}

async function sendMessage(page: Page, text: string) {
  await page.getByLabel('Wiadomość').fill(text);
  await page.keyboard.press('Enter');
}
const expectMessages = (page: Page, ...expectedMessages: string[]) =>
  expect
    .poll(() => page.getByRole('listitem').evaluateAll((rows) => rows.map((row) => row.ariaLabel)))
    .toEqual(expectedMessages);

test('both users see every message once and in the same order after a lost connection', async ({
  page,
  browser,
  account,
}) => {
  const { program: programId, training: trainingId } = await createLiveTrainingWithoutSlowMode(account);
  let isOffline = false;
  let closeConnection = async () => {};
  await page.routeWebSocket('**/v1/ws', async (socket) => {
    if (isOffline) return socket.close();
    socket.connectToServer();
    closeConnection = () => socket.close();
  });
  await openChatAndAcceptRules(page, trainingId);
  const otherUserPage = await openSecondUserPage(browser, programId);
  await openChatAndAcceptRules(otherUserPage, trainingId);
  await sendMessage(page, 'Hej Kasiu!');
  await expectMessages(otherUserPage, 'Ania T.: Hej Kasiu!');

  isOffline = true;
  await closeConnection();
  await sendMessage(page, 'Jestem w windzie');
  await sendMessage(otherUserPage, 'Gdzie jesteś?');
  await expectMessages(otherUserPage, 'Ania T.: Hej Kasiu!', 'Kasia W.: Gdzie jesteś?');
  await expectMessages(page, 'Ania T.: Hej Kasiu!', 'Jestem w windzie, wysyłanie');
  isOffline = false;
  const allMessages = ['Ania T.: Hej Kasiu!', 'Kasia W.: Gdzie jesteś?', 'Ania T.: Jestem w windzie'];
  await expectMessages(page, ...allMessages);
  await expectMessages(otherUserPage, ...allMessages);

  // The chat server sends `bye` before it restarts.
  await controlLive(trainingId, { bye: { retryInMs: 1000 } });
  await sendMessage(otherUserPage, 'Już?');
  await expectMessages(page, ...allMessages, 'Kasia W.: Już?');
});

test('the chat continues after the access token was refreshed', async ({ page, account }) => {
  const { training: trainingId } = await createLiveTrainingWithoutSlowMode(account);
  await signIn(page, createExpiringSession(account, 15));
  const tokenRefreshResponse = page.waitForResponse('**/token?grant_type=refresh_token');
  await openChatAndAcceptRules(page, trainingId);
  await sendMessage(page, 'Przed');
  await expectMessages(page, 'Ania T.: Przed');
  expect((await tokenRefreshResponse).ok()).toBe(true);
  await sendMessage(page, 'Po');
  await expectMessages(page, 'Ania T.: Przed', 'Ania T.: Po');
});

test('opening the chat on a second device closes it on the first one, where the user can connect again', async ({
  page,
  browser,
  account,
}) => {
  const { training: trainingId } = await createLiveTrainingWithoutSlowMode(account);
  const openOnOtherDeviceText = 'Czat jest otwarty na innym urządzeniu';
  await openChatAndAcceptRules(page, trainingId);
  const otherDevicePage = await browser.newPage();
  await signIn(otherDevicePage, account);
  await openChatAndAcceptRules(otherDevicePage, trainingId);
  await expect(page.getByText(openOnOtherDeviceText)).toBeVisible();
  await getButton(page, 'Połącz ponownie').tap();
  await expect(otherDevicePage.getByText(openOnOtherDeviceText)).toBeVisible();
  await sendMessage(page, 'Tu jestem');
  await expectMessages(page, 'Ania T.: Tu jestem');
});
