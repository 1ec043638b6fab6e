// The live room while many talk.
import { openPage } from './page.mjs';

const LIVE = 702; // the sample live that begins in ten minutes
const VIDEO_SERVICE = 'https://www.youtube.com';

/** Plays the moderators. */
const order = (what) =>
  fetch(`${process.env.BACKEND_URL}/__dev/chat/${LIVE}`, { method: 'POST', body: JSON.stringify(what) });

/** Her live with the chat open, in which she may write. */
export async function openLive({ browser, app, her }, slowed) {
  const page = await openPage(browser, { slowed, storageState: her });
  await page.route(`${VIDEO_SERVICE}/**`, async (route) => {
    const url = route.request().url().replace(VIDEO_SERVICE, `${process.env.BACKEND_URL}/video`);
    await route.fulfill({ response: await route.fetch({ url }) });
  });
  await order({ settings: { slowModeMs: 0 } });
  await page.goto(`${app.url}/training/live/${LIVE}`);
  const press = (name) => page.getByRole('button', { name }).click();
  await press('Dołącz do transmisji');
  await press('Rozwiń czat');
  await press('Zaakceptuj zasady, aby pisać');
  await press('Akceptuję');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  return page;
}

/** 20 messages and 30 hearts a second, while she scrolls and writes. */
export async function talk(page) {
  let turn = 0;
  const others = setInterval(() => {
    turn += 1;
    order({
      say: { name: `Ewa ${turn % 9}`, text: `Jeszcze ${turn}!` },
      ...(turn % 20 === 0 && { rx: { heart: 30 } }),
    });
  }, 50);
  await page.mouse.move(180, 600);
  for (let step = 0; step < 60; step++) {
    await page.mouse.wheel(0, step % 20 < 10 ? -120 : 120);
    await page.waitForTimeout(50);
  }
  await page.getByRole('textbox').focus();
  await page.keyboard.type('Dziewczyny, dajemy radę', { delay: 80 });
  clearInterval(others);
  if (turn < 60) throw new Error(`only ${turn} messages came`);
}
