// Functions for the benchmarks of the live room.
import { openPage } from './page.mjs';

const LIVE_TRAINING_ID = 702; // A sample live training that starts ten minutes after the backend.
const YOUTUBE_URL = 'https://www.youtube.com';

/** Changes the settings of the chat room, or adds messages and reactions from other users. */
const controlChat = (chatCommand) =>
  fetch(`${process.env.BACKEND_URL}/__dev/chat/${LIVE_TRAINING_ID}`, {
    method: 'POST',
    body: JSON.stringify(chatCommand),
  });

/** Opens the live room and its chat, and accepts the chat rules so that the user can write. */
export async function openLiveRoom({ browser, app, userStorage }, cpuSlowdown) {
  const page = await openPage(browser, { cpuSlowdown, storageState: userStorage });
  await page.route(`${YOUTUBE_URL}/**`, async (route) => {
    const url = route.request().url().replace(YOUTUBE_URL, `${process.env.BACKEND_URL}/video`);
    await route.fulfill({ response: await route.fetch({ url }) });
  });
  await controlChat({ settings: { slowModeMs: 0 } });
  await page.goto(`${app.url}/training/live/${LIVE_TRAINING_ID}`);
  const clickButton = (name) => page.getByRole('button', { name }).click();
  await clickButton('Dołącz do transmisji');
  await clickButton('Rozwiń czat');
  await clickButton('Zaakceptuj zasady, aby pisać');
  await clickButton('Akceptuję');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  return page;
}

/** Adds 20 messages and 30 heart reactions per second, while the user scrolls and writes. */
export async function simulateConversation(page) {
  let messageCount = 0;
  const messageTimer = setInterval(() => {
    messageCount += 1;
    controlChat({
      say: { name: `Ewa ${messageCount % 9}`, text: `Jeszcze ${messageCount}!` },
      ...(messageCount % 20 === 0 && { rx: { heart: 30 } }),
    });
  }, 50);
  await page.mouse.move(180, 600);
  for (let scrollStep = 0; scrollStep < 60; scrollStep++) {
    await page.mouse.wheel(0, scrollStep % 20 < 10 ? -120 : 120);
    await page.waitForTimeout(50);
  }
  await page.getByRole('textbox').focus();
  await page.keyboard.type('Dziewczyny, dajemy radę', { delay: 80 });
  clearInterval(messageTimer);
  if (messageCount < 60) throw new Error(`there were only ${messageCount} messages`);
}
