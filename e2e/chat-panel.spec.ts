import { acceptChatRules, openChat, openSecondUserPage } from './liveChat';
import { controlLive, createLiveTraining } from './liveTraining';
import { expect, getButton, type Page, setDevice, test } from './support';

/** Height of the simulated keyboard, in points. The screen is 800 points high. */
const KEYBOARD_HEIGHT_PX = 300;

const getMessageList = (page: Page) => page.getByRole('list');
const getMessage = (page: Page, text: string | RegExp) => getMessageList(page).getByRole('listitem', { name: text });
const getMessageField = (page: Page) => page.getByRole('textbox', { name: 'Wiadomość' });

async function openChatWithKeyboard(page: Page, trainingId: number) {
  await setDevice(page, { keyboardHeight: KEYBOARD_HEIGHT_PX });
  await openChat(page, trainingId);
}

async function sendMessage(page: Page, text: string) {
  await getMessageField(page).tap();
  await getMessageField(page).fill(text);
  await getButton(page, 'Wyślij').tap();
}

/** Presses and holds a message until the sheet with its actions opens. */
async function openMessageActions(page: Page, text: string) {
  await expect(page.getByRole('dialog')).toBeHidden();
  const messageRect = await getMessage(page, text).boundingBox();
  await page.mouse.move((messageRect?.x ?? 0) + 60, (messageRect?.y ?? 0) + 10);
  await page.mouse.down();
  await expect(page.getByRole('dialog')).toBeVisible();
  await page.mouse.up();
}

test('two users chat, and one of them reports a message and hides the other user', async ({
  page,
  account,
  browser,
}) => {
  const { training: trainingId, program: programId } = await createLiveTraining(account, { startsInMinutes: -5 });
  await controlLive(trainingId, { settings: { slowModeMs: 0 } });
  const otherUserPage = await openSecondUserPage(browser, programId);
  await openChatWithKeyboard(page, trainingId);
  await openChatWithKeyboard(otherUserPage, trainingId);
  await acceptChatRules(page);
  await acceptChatRules(otherUserPage);

  await sendMessage(page, 'Hej, kto dziś ćwiczy?');
  await expect(getMessage(otherUserPage, 'Ania T.: Hej, kto dziś ćwiczy?')).toBeVisible();
  await sendMessage(otherUserPage, 'Ja! I jeszcze raz ja.');
  await expect(getMessage(page, 'Kasia W.: Ja! I jeszcze raz ja.')).toBeVisible();
  const reactionVisiblePromise = page.getByText('💙').nth(1).waitFor(); // the reaction disappears after a moment
  await getButton(otherUserPage, 'Wyślij reakcję: serce').tap();
  await reactionVisiblePromise;

  await sendMessage(otherUserPage, 'Kupcie u mnie!');
  await openMessageActions(page, 'Kupcie u mnie!');
  await getButton(page, 'Zgłoś wiadomość').tap();
  await expect(getMessage(page, 'Kupcie u mnie!')).toBeHidden();
  await openMessageActions(page, 'I jeszcze raz ja.');
  await getButton(page, 'Ukryj wiadomości tej osoby').tap();
  await expect(getMessage(page, 'Kasia')).toBeHidden();
  await sendMessage(otherUserPage, 'Nikt mnie nie czyta?');
  await expect(getMessage(otherUserPage, 'Nikt mnie nie czyta?')).toBeVisible();

  await page.reload();
  await getButton(page, 'Dołącz do transmisji').tap();
  await getButton(page, 'Rozwiń czat').tap();
  await expect(getMessage(page, 'Hej, kto')).toBeVisible();
  await expect(getMessage(page, 'Kasia')).toBeHidden();
  await getButton(page, /Ukryto wiadomości 1 osoby/).tap();
  await getButton(page, 'Pokaż').tap();
  await expect(getMessage(page, 'Nikt mnie nie czyta?')).toBeVisible();
  await expect(getMessage(page, 'Kupcie u mnie!')).toBeHidden();
});

test('the Enter key opens the actions of a message, and the focus then returns to the message', async ({
  page,
  account,
}) => {
  const { training: trainingId } = await createLiveTraining(account, { startsInMinutes: -5 });
  await openChatWithKeyboard(page, trainingId);
  await controlLive(trainingId, { say: { name: 'Ewa M.', text: 'Hej!' } });
  await getMessage(page, 'Ewa M.: Hej!').press('Enter');
  // The sheet does not react to the keyboard until it has faded in. Only then does it have the role `dialog`.
  await expect(page.getByRole('dialog').getByRole('button', { name: 'Zgłoś wiadomość' })).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(getMessage(page, 'Ewa M.: Hej!')).toBeFocused();
});

test('shows every message exactly once after the connection was lost', async ({ page, account, context }) => {
  const { training: trainingId } = await createLiveTraining(account, { startsInMinutes: -5 });
  const sendAsEwa = (text: string) => controlLive(trainingId, { say: { name: 'Ewa M.', text } });
  await openChatWithKeyboard(page, trainingId);
  await sendAsEwa('Przed tunelem');
  await expect(getMessage(page, 'Przed tunelem')).toBeVisible();
  await acceptChatRules(page);

  await context.setOffline(true);
  await controlLive(trainingId, { drop: true });
  await sendAsEwa('W tunelu');
  await getMessageField(page).tap();
  await getMessageField(page).fill('Jadę windą');
  await getMessageField(page).press('Enter');
  await expect(getMessage(page, 'Jadę windą')).toHaveAccessibleName('Jadę windą, wysyłanie');
  await context.setOffline(false);
  await controlLive(trainingId, { drop: true });
  await expect(getMessage(page, 'Ania T.: Jadę windą')).toBeVisible();
  await sendAsEwa('Za tunelem');
  await expect(getMessage(page, 'Za tunelem')).toBeVisible();
  await expect(getMessageList(page).getByRole('listitem')).toHaveText([
    /Przed tunelem/,
    /W\stunelu/,
    /Jadę windą/,
    /Za tunelem/,
  ]);
});

test('HTML, very long messages and many messages at once do not break the chat', async ({ page, account }) => {
  const { training: trainingId } = await createLiveTraining(account, { startsInMinutes: -5 });
  const sendAsEwa = (text: string) => controlLive(trainingId, { say: { name: 'Ewa M.', text } });
  await openChatWithKeyboard(page, trainingId);
  const htmlMessage = '<h1 onclick="alert(1)">Hej</h1><img src=x onerror=alert(1)>';
  await sendAsEwa(htmlMessage);
  await expect(getMessage(page, htmlMessage)).toBeVisible();
  await sendAsEwa(`a${'\n\u00a0'.repeat(100)}b`);
  await sendAsEwa('Konstantynopolitańczykowianeczka'.repeat(6));
  await expect(getMessage(page, 'Konstantynopolitańczykowianeczka')).toBeVisible();
  expect((await getMessage(page, /a\sb$/).boundingBox())?.height).toBeLessThan(30);
  expect(await getMessageList(page).evaluate((listElement) => listElement.scrollWidth - listElement.clientWidth)).toBe(
    0,
  );

  // The scroll position must not change while new messages arrive. A button scrolls to the newest message.
  for (let i = 0; i < 60; i++) await sendAsEwa(`Wiadomość numer ${i}`);
  await expect(getMessage(page, 'numer 59')).toBeInViewport();
  await getMessageList(page).hover();
  await page.mouse.wheel(0, -600);
  await expect(getMessage(page, 'numer 59')).not.toBeInViewport();
  const oldMessage = getMessage(page, 'numer 30');
  await expect(oldMessage).toBeInViewport();
  const getMessageTop = async () => (await oldMessage.boundingBox())?.y ?? 0;
  const messageTopBefore = await getMessageTop();
  for (let i = 60; i < 90; i++) await sendAsEwa(`Wiadomość numer ${i}`);
  await expect(getButton(page, 'Nowe wiadomości')).toBeVisible();
  expect(Math.abs((await getMessageTop()) - messageTopBefore)).toBeLessThan(2);
  await getButton(page, 'Nowe wiadomości').tap();
  await expect(getMessage(page, 'numer 89')).toBeInViewport();

  // The user can also scroll up while new messages arrive.
  const cdpSession = await page.context().newCDPSession(page);
  const messageTimer = setInterval(() => sendAsEwa('Jeszcze jedna'), 50);
  await expect(getMessage(page, 'Jeszcze jedna').first()).toBeVisible();
  await cdpSession.send('Input.synthesizeScrollGesture', { x: 180, y: 500, yDistance: 200, speed: 250 });
  clearInterval(messageTimer);
  await sendAsEwa('Ostatnia wiadomość');
  await expect(getButton(page, 'Nowe wiadomości')).toBeVisible();
});

test('the text field stays above the on-screen keyboard, and keeps its text while the chat is closed', async ({
  page,
  account,
}) => {
  const { training: trainingId } = await createLiveTraining(account, { startsInMinutes: -5 });
  await openChatWithKeyboard(page, trainingId);
  await acceptChatRules(page);
  await getMessageField(page).tap();
  await expect(getButton(page, 'Wyślij')).toBeInViewport();
  const messageFieldRect = await getMessageField(page).boundingBox();
  expect((messageFieldRect?.y ?? 0) + (messageFieldRect?.height ?? 0)).toBeLessThanOrEqual(800 - KEYBOARD_HEIGHT_PX);
  await getMessageField(page).fill('Zaraz wysyłam');
  await controlLive(trainingId, { chatClosed: true });
  await expect(page.getByText('Moderator zamknął czat', { exact: true }).first()).toBeVisible();
  await expect(getMessageField(page)).toBeHidden();
  await controlLive(trainingId, { chatClosed: false });
  await expect(getMessageField(page)).toHaveValue('Zaraz wysyłam');
  await getMessageField(page).press('Enter');
  await expect(getMessage(page, 'Ania T.: Zaraz wysyłam')).toBeVisible();
});
