import { acceptChatRules } from './liveChat';
import { controlLive, createLiveTraining } from './liveTraining';
import { type Account, expect, type Page, setDevice, setPageVisibility, test } from './support';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const joinLive = (page: Page) => button(page, 'Dołącz do transmisji').last().tap();
const leaveQuestion = (page: Page) => page.getByText('Czy na pewno chcesz wyjść z transmisji?');

/**
 * The user can already enter the live room, but the training does not count yet. Otherwise, a celebration would follow
 * when they leave.
 */
const STARTS_SOON = { startsInMinutes: 14 };

/** Returns whether the video plays, and whether it has sound. The video is in an iframe inside of other iframes. */
async function readStreamState(page: Page) {
  const states = page.frames().map((frame) =>
    frame
      .evaluate(() => {
        const video = document.querySelector('video');
        const playback = video?.paused ? 'still' : 'playing';
        return video && `${playback}, ${video.muted ? 'silent' : 'heard'}`;
      })
      .catch(() => null),
  );
  return (await Promise.all(states)).find(Boolean) ?? 'none';
}
const expectStream = (page: Page, state: string) => expect.poll(() => readStreamState(page)).toBe(state);

async function openRoom(page: Page, account: Account, liveOptions = {}) {
  const { training } = await createLiveTraining(account, { ...STARTS_SOON, ...liveOptions });
  await page.goto(`/training/live/${training}`);
  await expect(button(page, 'Dołącz do transmisji')).toBeVisible();
  return training;
}

test('the user joins with sound, pauses and resumes the stream, and must confirm before leaving', async ({
  page,
  account,
}) => {
  await openRoom(page, account);
  await expectStream(page, 'playing, silent');
  await button(page, 'Dołącz do transmisji').dblclick();
  await expectStream(page, 'playing, heard');

  // The pause button appears where the button that closes the chat was. A double tap must not press it.
  const pauseButton = button(page, 'Wstrzymaj transmisję');
  await button(page, 'Rozwiń czat').tap();
  await button(page, 'Zwiń czat').tap();
  await expect(pauseButton).toBeVisible();
  await button(page, 'Rozwiń czat').tap();
  await button(page, 'Zwiń czat').dblclick();
  await expect(pauseButton).toBeVisible();
  await expect(pauseButton).toBeHidden();
  await page.touchscreen.tap(180, 200);
  await pauseButton.tap();
  await expectStream(page, 'still, heard');
  await button(page, 'Wznów transmisję').tap();
  await expect(page.getByText('Wracasz na żywo')).toBeVisible();
  await expectStream(page, 'playing, heard');
  await page.getByRole('switch', { name: 'Dźwięk' }).tap();
  await expectStream(page, 'playing, silent');

  await page.keyboard.press('Escape');
  await expect(leaveQuestion(page)).toBeVisible();
  await button(page, 'Zostań').tap();
  await expect(leaveQuestion(page)).toBeHidden();
  await button(page, 'Wyjdź z transmisji').tap();
  await button(page, 'Wyjdź').tap();
  await expect(page).toHaveURL(/\/training\/detail\//);
});

test('shows a loading indicator while the stream stalls, and continues automatically', async ({ page, account }) => {
  await openRoom(page, account);
  await joinLive(page);
  await expect(button(page, 'Wstrzymaj transmisję')).toBeVisible();
  await setDevice(page, { live: 'buffering' });
  await expect(page.getByRole('progressbar', { name: 'Wczytywanie...' })).toBeVisible();
  await setDevice(page, { live: null });
  await expect(page.getByRole('progressbar', { name: 'Wczytywanie...' })).toBeHidden();
  await expectStream(page, 'playing, heard');
});

test('shows an error when the video is not available, and the user can try again or leave', async ({
  page,
  account,
}) => {
  await openRoom(page, account);
  await joinLive(page);
  await expectStream(page, 'playing, heard');
  await setDevice(page, { live: 150 });
  await expect(page.getByText('Transmisja jest chwilowo niedostępna').first()).toBeVisible();
  await setDevice(page, { live: null });
  await button(page, 'Spróbuj ponownie').tap();
  await expectStream(page, 'playing, heard');
  await setDevice(page, { live: 100 });
  await expect(page.getByText('Transmisja jest chwilowo niedostępna').first()).toBeVisible();
  await button(page, 'Wyjdź z transmisji').tap();
  await expect(page).toHaveURL(/\/training\/detail\//);
});

test('stops the stream in the background, and shows a play button if it cannot continue automatically', async ({
  page,
  account,
}) => {
  await openRoom(page, account);
  await joinLive(page);
  await expectStream(page, 'playing, heard');
  await setPageVisibility(page, 'hidden');
  await expectStream(page, 'none');
  await setPageVisibility(page, 'visible');
  await expectStream(page, 'playing, heard');

  await setPageVisibility(page, 'hidden');
  await expectStream(page, 'none');
  await setDevice(page, { live: 'blocked' });
  await setPageVisibility(page, 'visible');
  await button(page, 'Odtwórz').tap();
  await expectStream(page, 'playing, heard');
});

test('the video stays in its place while the user types, and adapts when the device is rotated', async ({
  page,
  account,
}) => {
  await setDevice(page, { keyboardHeight: 300 });
  await openRoom(page, account);
  await joinLive(page);
  const videoFrame = page.locator('iframe[title="Transmisja"]');
  const portraitBox = await videoFrame.boundingBox();
  await acceptChatRules(page);
  await page.getByRole('textbox').tap();
  await expect(button(page, 'Wyślij')).toBeVisible();
  expect(await videoFrame.boundingBox()).toEqual(portraitBox);
  await page.setViewportSize({ width: 800, height: 360 });
  await expect.poll(async () => (await videoFrame.boundingBox())?.height).toBeLessThan(365);
  await expect(button(page, 'Wyjdź z transmisji')).toBeInViewport();
});

test('shows the closing page instead of the open chat when the live ends, and Back leads to the Today tab', async ({
  page,
  account,
}) => {
  const training = await openRoom(page, account, { startsInMinutes: -5, day: { live_end_html: '<h1>Do jutra!</h1>' } });
  await joinLive(page);
  await expectStream(page, 'playing, heard');
  await button(page, 'Rozwiń czat').tap();
  await controlLive(training, { end: true });
  const endPageHeading = page
    .frameLocator('iframe[title="Trening na żywo"]')
    .getByRole('heading', { name: 'Do jutra!' });
  await expect(endPageHeading).toBeVisible();
  await expect(button(page, 'Zwiń czat')).toHaveCount(0);
  await expectStream(page, 'none');
  await page.keyboard.press('Escape');
  await expect(page).toHaveURL('/');
});

test('shows that the live has ended if this happens while the room loads, even with a slow clock', async ({
  page,
  account,
}) => {
  const { training } = await createLiveTraining(account, { startsInMinutes: 5 });
  await page.clock.install({ time: Date.now() - 5 * 60_000 });
  await page.route('**/rest/v1/trainings?*live_youtube_url*', async (route) => {
    const response = await route.fetch();
    await controlLive(training, { end: true });
    await route.fulfill({ response });
  });
  await page.goto(`/training/live/${training}`);
  await expect(page.getByRole('heading', { name: 'Transmisja zakończona' })).toBeVisible();
  await expectStream(page, 'none');
});

test('opening the live room twenty times leaves no sound, iframe, timer or event listener behind', async ({
  page,
  account,
}) => {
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
  await createLiveTraining(account, STARTS_SOON);
  const cdpSession = await page.context().newCDPSession(page);
  const measureResources = async () => {
    await cdpSession.send('HeapProfiler.collectGarbage');
    const { jsEventListeners: listeners } = await cdpSession.send('Memory.getDOMCounters');
    const timers = await page.evaluate(() => (window as unknown as { timers: Set<unknown> }).timers.size);
    return { listeners, timers, frames: page.frames().length, sound: await readStreamState(page) };
  };
  const visitRoom = async () => {
    await joinLive(page);
    await expect(button(page, 'Wyjdź z transmisji')).toBeVisible();
    await expectStream(page, 'playing, silent');
    await button(page, 'Wyjdź z transmisji').tap();
    await expect(page).toHaveURL('/');
  };

  await page.goto('/');
  const visitCount = 20;
  await visitRoom();
  const baseline = await measureResources();
  for (let i = 1; i < visitCount; i++) await visitRoom();
  // The URL changes a moment before the last room has been removed. One additional timer is allowed, because the crash
  // reporting may start its timer late.
  await expect(async () => {
    const current = await measureResources();
    expect(current.sound).toBe('none');
    expect(current.frames).toBe(1);
    expect(current.timers).toBeLessThanOrEqual(baseline.timers + 1);
    expect(current.listeners - baseline.listeners).toBeLessThan(visitCount - 1);
  }).toPass({ timeout: 60_000 });
});
