import { acceptRules } from './liveChat';
import { addLiveDay, moderate } from './liveDay';
import { type Account, expect, type Page, setDevice, test, turnTo } from './support';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const join = (page: Page) => button(page, 'Dołącz do transmisji').last().tap();
const exitQuestion = (page: Page) => page.getByText('Czy na pewno chcesz wyjść z transmisji?');

/** She may enter, and it does not count yet: what follows a live would stand in the way here. */
const SOON = { startsIn: 14 };

/** What can be seen and heard of the stream, deep inside the pages of the video service. */
async function stream(page: Page) {
  const players = page.frames().map((frame) =>
    frame
      .evaluate(() => {
        const video = document.querySelector('video');
        const isCalm = video?.paused ? 'still' : 'playing';
        return video && `${isCalm}, ${video.muted ? 'silent' : 'heard'}`;
      })
      .catch(() => null),
  );
  return (await Promise.all(players)).find(Boolean) ?? 'none';
}
const hears = (page: Page, state: string) => expect.poll(() => stream(page)).toBe(state);

async function enter(page: Page, her: Account, live = {}) {
  const { training } = await addLiveDay(her, { ...SOON, ...live });
  await page.goto(`/training/live/${training}`);
  await expect(button(page, 'Dołącz do transmisji')).toBeVisible();
  return training;
}

test('she joins with sound, pauses, goes on, and is asked before she leaves', async ({ page, her }) => {
  await enter(page, her);
  await hears(page, 'playing, silent');
  await button(page, 'Dołącz do transmisji').dblclick();
  await hears(page, 'playing, heard');

  // Where the chat is closed there is a pause button a moment later.
  const pause = button(page, 'Wstrzymaj transmisję');
  await button(page, 'Rozwiń czat').tap();
  await button(page, 'Zwiń czat').tap();
  await expect(pause).toBeVisible();
  await button(page, 'Rozwiń czat').tap();
  await button(page, 'Zwiń czat').dblclick();
  await expect(pause).toBeVisible();
  await expect(pause).toBeHidden();
  await page.touchscreen.tap(180, 200);
  await pause.tap();
  await hears(page, 'still, heard');
  await button(page, 'Wznów transmisję').tap();
  await expect(page.getByText('Wracasz na żywo')).toBeVisible();
  await hears(page, 'playing, heard');
  await page.getByRole('switch', { name: 'Dźwięk' }).tap();
  await hears(page, 'playing, silent');

  await page.keyboard.press('Escape');
  await expect(exitQuestion(page)).toBeVisible();
  await button(page, 'Zostań').tap();
  await expect(exitQuestion(page)).toBeHidden();
  await button(page, 'Wyjdź z transmisji').tap();
  await button(page, 'Wyjdź').tap();
  await expect(page).toHaveURL(/\/training\/detail\//);
});

test('a stall is shown, and the stream goes on by itself', async ({ page, her }) => {
  await enter(page, her);
  await join(page);
  await expect(button(page, 'Wstrzymaj transmisję')).toBeVisible();
  await setDevice(page, { live: 'buffering' });
  await expect(page.getByRole('progressbar', { name: 'Wczytywanie...' })).toBeVisible();
  await setDevice(page, { live: null });
  await expect(page.getByRole('progressbar', { name: 'Wczytywanie...' })).toBeHidden();
  await hears(page, 'playing, heard');
});

test('a video that was taken away leaves a message, a way out and a second try', async ({ page, her }) => {
  await enter(page, her);
  await join(page);
  await hears(page, 'playing, heard');
  await setDevice(page, { live: 150 });
  await expect(page.getByText('Transmisja jest chwilowo niedostępna').first()).toBeVisible();
  await setDevice(page, { live: null });
  await button(page, 'Spróbuj ponownie').tap();
  await hears(page, 'playing, heard');
  await setDevice(page, { live: 100 });
  await expect(page.getByText('Transmisja jest chwilowo niedostępna').first()).toBeVisible();
  await button(page, 'Wyjdź z transmisji').tap();
  await expect(page).toHaveURL(/\/training\/detail\//);
});

test('in the background the room is silent; a phone that then wants a tap gets one', async ({ page, her }) => {
  await enter(page, her);
  await join(page);
  await hears(page, 'playing, heard');
  await turnTo(page, 'hidden');
  await hears(page, 'none');
  await turnTo(page, 'visible');
  await hears(page, 'playing, heard');

  await turnTo(page, 'hidden');
  await hears(page, 'none');
  await setDevice(page, { live: 'blocked' });
  await turnTo(page, 'visible');
  await button(page, 'Odtwórz').tap();
  await hears(page, 'playing, heard');
});

test('the picture stays where it is while she writes, and follows the phone when she turns it', async ({
  page,
  her,
}) => {
  await setDevice(page, { keyboardHeight: 300 });
  await enter(page, her);
  await join(page);
  const picture = page.locator('iframe[title="Transmisja"]');
  const upright = await picture.boundingBox();
  await acceptRules(page);
  await page.getByRole('textbox').tap();
  await expect(button(page, 'Wyślij')).toBeVisible();
  expect(await picture.boundingBox()).toEqual(upright);
  await page.setViewportSize({ width: 800, height: 360 });
  await expect.poll(async () => (await picture.boundingBox())?.height).toBeLessThan(365);
  await expect(button(page, 'Wyjdź z transmisji')).toBeInViewport();
});

test('a live that ends says goodbye, also over the open chat, and Back leads to Today', async ({ page, her }) => {
  const training = await enter(page, her, { startsIn: -5, day: { live_end_html: '<h1>Do jutra!</h1>' } });
  await join(page);
  await hears(page, 'playing, heard');
  await button(page, 'Rozwiń czat').tap();
  await moderate(training, { end: true });
  const goodbye = page.frameLocator('iframe[title="Trening na żywo"]').getByRole('heading', { name: 'Do jutra!' });
  await expect(goodbye).toBeVisible();
  await expect(button(page, 'Zwiń czat')).toHaveCount(0);
  await hears(page, 'none');
  await page.keyboard.press('Escape');
  await expect(page).toHaveURL('/');
});

test('a live that a moderator ends while she opens it is over for her, too, also on a slow clock', async ({
  page,
  her,
}) => {
  const { training } = await addLiveDay(her, { startsIn: 5 });
  await page.clock.install({ time: Date.now() - 5 * 60_000 });
  await page.route('**/rest/v1/trainings?*live_youtube_url*', async (route) => {
    const answer = await route.fetch();
    await moderate(training, { end: true });
    await route.fulfill({ response: answer });
  });
  await page.goto(`/training/live/${training}`);
  await expect(page.getByRole('heading', { name: 'Transmisja zakończona' })).toBeVisible();
  await hears(page, 'none');
});

test('twenty rooms leave no sound, frame, timer or listener behind', async ({ page, her }) => {
  await page.addInitScript(() => {
    const timers = new Set<unknown>();
    const { setInterval, clearInterval } = window;
    Object.assign(window, {
      timers,
      setInterval: (...input: Parameters<typeof setInterval>) => {
        const id = setInterval(...input);
        timers.add(id);
        return id;
      },
      clearInterval: (id: number) => {
        timers.delete(id);
        clearInterval(id);
      },
    });
  });
  await addLiveDay(her, SOON);
  const browser = await page.context().newCDPSession(page);
  const leftovers = async () => {
    await browser.send('HeapProfiler.collectGarbage');
    const { jsEventListeners: listeners } = await browser.send('Memory.getDOMCounters');
    const timers = await page.evaluate(() => (window as unknown as { timers: Set<unknown> }).timers.size);
    return { listeners, timers, frames: page.frames().length, sound: await stream(page) };
  };
  const visit = async () => {
    await join(page);
    await expect(button(page, 'Wyjdź z transmisji')).toBeVisible();
    await hears(page, 'playing, silent');
    await button(page, 'Wyjdź z transmisji').tap();
    await expect(page).toHaveURL('/');
  };

  await page.goto('/');
  const visits = 20;
  await visit();
  const before = await leftovers();
  for (let i = 1; i < visits; i++) await visit();
  // The address changes a moment before the last room is gone. The crash reports have one timer, which may begin late.
  await expect(async () => {
    const now = await leftovers();
    expect(now.sound).toBe('none');
    expect(now.frames).toBe(1);
    expect(now.timers).toBeLessThanOrEqual(before.timers + 1);
    expect(now.listeners - before.listeners).toBeLessThan(visits - 1);
  }).toPass({ timeout: 60_000 });
});
