import { acceptChatRules, openChat, openSecondUserPage } from './liveChat';
import { controlLive, createLiveTraining } from './liveTraining';
import { expect, type Page, setDevice, test } from './support';

/** In points. The screen is 800 points high. */
const KEYBOARD_HEIGHT = 300;

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
const messageList = (page: Page) => page.getByRole('list');
const message = (page: Page, text: string | RegExp) => messageList(page).getByRole('listitem', { name: text });
const messageField = (page: Page) => page.getByRole('textbox', { name: 'Wiadomość' });

async function openChatWithKeyboard(page: Page, trainingId: number) {
  await setDevice(page, { keyboardHeight: KEYBOARD_HEIGHT });
  await openChat(page, trainingId);
}

async function sendMessage(page: Page, text: string) {
  await messageField(page).tap();
  await messageField(page).fill(text);
  await button(page, 'Wyślij').tap();
}

/** Presses a message until the sheet with its actions opens. */
async function openMessageActions(page: Page, text: string) {
  await expect(page.getByRole('dialog')).toBeHidden();
  const messageBox = await message(page, text).boundingBox();
  await page.mouse.move((messageBox?.x ?? 0) + 60, (messageBox?.y ?? 0) + 10);
  await page.mouse.down();
  await expect(page.getByRole('dialog')).toBeVisible();
  await page.mouse.up();
}

test('two users chat, and one of them reports a message and hides the other user', async ({
  page,
  account,
  browser,
}) => {
  const { training, program } = await createLiveTraining(account, { startsInMinutes: -5 });
  await controlLive(training, { settings: { slowModeMs: 0 } });
  const otherPage = await openSecondUserPage(browser, program);
  await openChatWithKeyboard(page, training);
  await openChatWithKeyboard(otherPage, training);
  await acceptChatRules(page);
  await acceptChatRules(otherPage);

  await sendMessage(page, 'Hej, kto dziś ćwiczy?');
  await expect(message(otherPage, 'Ania T.: Hej, kto dziś ćwiczy?')).toBeVisible();
  await sendMessage(otherPage, 'Ja! I jeszcze raz ja.');
  await expect(message(page, 'Kasia W.: Ja! I jeszcze raz ja.')).toBeVisible();
  const reactionShown = page.getByText('💙').nth(1).waitFor(); // it disappears after a moment
  await button(otherPage, 'Wyślij reakcję: serce').tap();
  await reactionShown;

  await sendMessage(otherPage, 'Kupcie u mnie!');
  await openMessageActions(page, 'Kupcie u mnie!');
  await button(page, 'Zgłoś wiadomość').tap();
  await expect(message(page, 'Kupcie u mnie!')).toBeHidden();
  await openMessageActions(page, 'I jeszcze raz ja.');
  await button(page, 'Ukryj wiadomości tej osoby').tap();
  await expect(message(page, 'Kasia')).toBeHidden();
  await sendMessage(otherPage, 'Nikt mnie nie czyta?');
  await expect(message(otherPage, 'Nikt mnie nie czyta?')).toBeVisible();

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

test('the Enter key opens the actions of a message, and the focus then returns to the message', async ({
  page,
  account,
}) => {
  const { training } = await createLiveTraining(account, { startsInMinutes: -5 });
  await openChatWithKeyboard(page, training);
  await controlLive(training, { say: { name: 'Ewa M.', text: 'Hej!' } });
  await message(page, 'Ewa M.: Hej!').press('Enter');
  // The sheet does not react to the keyboard until it has faded in. Only then does it have the role `dialog`.
  await expect(page.getByRole('dialog').getByRole('button', { name: 'Zgłoś wiadomość' })).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(message(page, 'Ewa M.: Hej!')).toBeFocused();
});

test('shows every message exactly once after the connection was lost', async ({ page, account, context }) => {
  const { training } = await createLiveTraining(account, { startsInMinutes: -5 });
  const sendAsEwa = (text: string) => controlLive(training, { say: { name: 'Ewa M.', text } });
  await openChatWithKeyboard(page, training);
  await sendAsEwa('Przed tunelem');
  await expect(message(page, 'Przed tunelem')).toBeVisible();
  await acceptChatRules(page);

  await context.setOffline(true);
  await controlLive(training, { drop: true });
  await sendAsEwa('W tunelu');
  await messageField(page).tap();
  await messageField(page).fill('Jadę windą');
  await messageField(page).press('Enter');
  await expect(message(page, 'Jadę windą')).toHaveAccessibleName('Jadę windą, wysyłanie');
  await context.setOffline(false);
  await controlLive(training, { drop: true });
  await expect(message(page, 'Ania T.: Jadę windą')).toBeVisible();
  await sendAsEwa('Za tunelem');
  await expect(message(page, 'Za tunelem')).toBeVisible();
  await expect(messageList(page).getByRole('listitem')).toHaveText([
    /Przed tunelem/,
    /W\stunelu/,
    /Jadę windą/,
    /Za tunelem/,
  ]);
});

test('HTML, very long messages and many messages at once do not break the chat', async ({ page, account }) => {
  const { training } = await createLiveTraining(account, { startsInMinutes: -5 });
  const sendAsEwa = (text: string) => controlLive(training, { say: { name: 'Ewa M.', text } });
  await openChatWithKeyboard(page, training);
  const html = '<h1 onclick="alert(1)">Hej</h1><img src=x onerror=alert(1)>';
  await sendAsEwa(html);
  await expect(message(page, html)).toBeVisible();
  await sendAsEwa(`a${'\n\u00a0'.repeat(100)}b`);
  await sendAsEwa('Konstantynopolitańczykowianeczka'.repeat(6));
  await expect(message(page, 'Konstantynopolitańczykowianeczka')).toBeVisible();
  expect((await message(page, /a\sb$/).boundingBox())?.height).toBeLessThan(30);
  expect(await messageList(page).evaluate((rows) => rows.scrollWidth - rows.clientWidth)).toBe(0);

  // The scroll position stays the same while many messages arrive. A button leads to the newest one.
  for (let i = 0; i < 60; i++) await sendAsEwa(`Wiadomość numer ${i}`);
  await expect(message(page, 'numer 59')).toBeInViewport();
  await messageList(page).hover();
  await page.mouse.wheel(0, -600);
  await expect(message(page, 'numer 59')).not.toBeInViewport();
  const oldMessage = message(page, 'numer 30');
  await expect(oldMessage).toBeInViewport();
  const getMessageTop = async () => (await oldMessage.boundingBox())?.y ?? 0;
  const topBefore = await getMessageTop();
  for (let i = 60; i < 90; i++) await sendAsEwa(`Wiadomość numer ${i}`);
  await expect(button(page, 'Nowe wiadomości')).toBeVisible();
  expect(Math.abs((await getMessageTop()) - topBefore)).toBeLessThan(2);
  await button(page, 'Nowe wiadomości').tap();
  await expect(message(page, 'numer 89')).toBeInViewport();
});

test('the text field stays above the on-screen keyboard, and keeps its text while the chat is closed', async ({
  page,
  account,
}) => {
  const { training } = await createLiveTraining(account, { startsInMinutes: -5 });
  await openChatWithKeyboard(page, training);
  await acceptChatRules(page);
  await messageField(page).tap();
  await expect(button(page, 'Wyślij')).toBeInViewport();
  const fieldBox = await messageField(page).boundingBox();
  expect((fieldBox?.y ?? 0) + (fieldBox?.height ?? 0)).toBeLessThanOrEqual(800 - KEYBOARD_HEIGHT);
  await messageField(page).fill('Zaraz wysyłam');
  await controlLive(training, { chatClosed: true });
  await expect(page.getByText('Moderator zamknął czat', { exact: true }).first()).toBeVisible();
  await expect(messageField(page)).toBeHidden();
  await controlLive(training, { chatClosed: false });
  await expect(messageField(page)).toHaveValue('Zaraz wysyłam');
  await messageField(page).press('Enter');
  await expect(message(page, 'Ania T.: Zaraz wysyłam')).toBeVisible();
});
