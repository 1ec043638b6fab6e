/*
 * Checks the live room end to end: joining, sound, pausing, interruptions, the background, the
 * chat layout, the end of a training and what remains after leaving. Each test creates a live
 * training, opens its room and then changes the simulated device or the training on the server.
 * The result is read mainly from the real video element as a short state such as `playing, heard`,
 * or `none` if there is no video. These states are polled, because the player reacts with a delay.
 */
import { acceptChatRules } from './liveChat';
import { controlLive, createLiveTraining } from './liveTraining';
import { type Account, expect, getButton, type Page, setDevice, setPageVisibility, test } from './support';

/**
 * More than one button can have this name, and the last one in the document is used.
 */
const joinLiveTraining = (page: Page) => getButton(page, 'Dołącz do transmisji').last().tap();
const getLeaveQuestion = (page: Page) => page.getByText('Czy na pewno chcesz wyjść z transmisji?');

/**
 * The user can already enter the live room, but the training does not count as completed yet. Otherwise, the app would
 * show a celebration when they leave.
 */
const STARTING_SOON_OPTIONS = { startsInMinutes: 14 };

/** Returns whether the video is playing, and whether it has sound. The video is inside several nested iframes. */
async function readStreamState(page: Page) {
  // Asks each frame of the page, including nested ones. A frame without a video gives `null`, and
  // so does one that disappears during the call. With the results `null`, `null`, `playing,
  // silent`, the state is `playing, silent`.
  const frameStates = page.frames().map((frame) =>
    frame
      .evaluate(() => {
        const video = document.querySelector('video');
        // Without a video, this value is `playing`, but the next line then returns `null`, so it
        // is never reported.
        const playback = video?.paused ? 'still' : 'playing';
        return video && `${playback}, ${video.muted ? 'silent' : 'heard'}`;
      })
      .catch(() => null),
  );
  return (await Promise.all(frameStates)).find(Boolean) ?? 'none';
}
const expectStreamState = (page: Page, expectedState: string) =>
  expect.poll(() => readStreamState(page)).toBe(expectedState);

async function openLiveRoom(page: Page, account: Account, liveOptions = {}) {
  // The later spread wins, so a test that passes `startsInMinutes: -5` replaces the default of 14.
  const { training: trainingId } = await createLiveTraining(account, { ...STARTING_SOON_OPTIONS, ...liveOptions });
  await page.goto(`/training/live/${trainingId}`);
  await expect(getButton(page, 'Dołącz do transmisji')).toBeVisible();
  return trainingId;
}

test('the user joins with sound, pauses and resumes the stream, and must confirm before leaving', async ({
  page,
  account,
}) => {
  await openLiveRoom(page, account);
  // The stream already plays before the user joins, but without sound. Joining is what switches
  // the sound on.
  await expectStreamState(page, 'playing, silent');
  // The second tap of the pair must not hit a control that appears after joining and pause the
  // stream.
  await getButton(page, 'Dołącz do transmisji').dblclick();
  await expectStreamState(page, 'playing, heard');

  // The pause button appears in the place of the button that closes the chat. A double tap on the chat button must not
  // press the pause button.
  const pauseButton = getButton(page, 'Wstrzymaj transmisję');
  await getButton(page, 'Rozwiń czat').tap();
  await getButton(page, 'Zwiń czat').tap();
  await expect(pauseButton).toBeVisible();
  await getButton(page, 'Rozwiń czat').tap();
  await getButton(page, 'Zwiń czat').dblclick();
  // The order of these two checks matters: the button must first appear and then disappear by
  // itself. The tap on the picture below brings it back.
  await expect(pauseButton).toBeVisible();
  await expect(pauseButton).toBeHidden();
  await page.touchscreen.tap(180, 200);
  await pauseButton.tap();
  // Pausing does not mute the video, so the two parts of the state change independently.
  await expectStreamState(page, 'still, heard');
  await getButton(page, 'Wznów transmisję').tap();
  await expect(page.getByText('Wracasz na żywo')).toBeVisible();
  await expectStreamState(page, 'playing, heard');
  await page.getByRole('switch', { name: 'Dźwięk' }).tap();
  await expectStreamState(page, 'playing, silent');

  await page.keyboard.press('Escape');
  await expect(getLeaveQuestion(page)).toBeVisible();
  await getButton(page, 'Zostań').tap();
  await expect(getLeaveQuestion(page)).toBeHidden();
  await getButton(page, 'Wyjdź z transmisji').tap();
  await getButton(page, 'Wyjdź').tap();
  await expect(page).toHaveURL(/\/training\/detail\//);
});

test('continues automatically after the stream has stalled, and after it was interrupted', async ({
  page,
  account,
}) => {
  await openLiveRoom(page, account);
  await joinLiveTraining(page);
  await expect(getButton(page, 'Wstrzymaj transmisję')).toBeVisible();
  await setDevice(page, { live: 'buffering' });
  await expect(page.getByRole('progressbar', { name: 'Wczytywanie...' })).toBeVisible();
  // `null` ends the simulated disturbance. The user taps nothing, so the stream has to recover by
  // itself.
  await setDevice(page, { live: null });
  await expect(page.getByRole('progressbar', { name: 'Wczytywanie...' })).toBeHidden();
  await expectStreamState(page, 'playing, heard');

  await setDevice(page, { live: 'ended' });
  await expect(page.getByText('Transmisja chwilowo przerwana').first()).toBeVisible();
  await setDevice(page, { live: null });
  await expectStreamState(page, 'playing, heard');
});

test('shows an error when the video is not available, and the user can try again or leave', async ({
  page,
  account,
}) => {
  await openLiveRoom(page, account);
  await joinLiveTraining(page);
  await expectStreamState(page, 'playing, heard');
  // The test goes through the error twice, because the user has two ways out: trying again, and
  // leaving.
  await setDevice(page, { live: 150 });
  await expect(page.getByText('Transmisja jest chwilowo niedostępna').first()).toBeVisible();
  await setDevice(page, { live: null });
  await getButton(page, 'Spróbuj ponownie').tap();
  await expectStreamState(page, 'playing, heard');
  await setDevice(page, { live: 100 });
  await expect(page.getByText('Transmisja jest chwilowo niedostępna').first()).toBeVisible();
  await getButton(page, 'Wyjdź z transmisji').tap();
  // Leaving from the error needs no confirmation, in contrast to leaving a stream that is playing.
  await expect(page).toHaveURL(/\/training\/detail\//);
});

test('stops the stream in the background, and shows a play button if it cannot continue automatically', async ({
  page,
  account,
}) => {
  await openLiveRoom(page, account);
  await joinLiveTraining(page);
  await expectStreamState(page, 'playing, heard');
  await setPageVisibility(page, 'hidden');
  // `none` means that the video has been removed from the page. A video that was only paused would
  // give `still`.
  await expectStreamState(page, 'none');
  await setPageVisibility(page, 'visible');
  await expectStreamState(page, 'playing, heard');

  await setPageVisibility(page, 'hidden');
  await expectStreamState(page, 'none');
  // The change is made while the app is hidden, so that it affects the attempt to continue on
  // return. The tap on the play button then has to succeed, with sound.
  await setDevice(page, { live: 'blocked' });
  await setPageVisibility(page, 'visible');
  await getButton(page, 'Odtwórz').tap();
  await expectStreamState(page, 'playing, heard');
});

test('the video stays in its place while the user types, and adapts when the device is rotated', async ({
  page,
  account,
}) => {
  await setDevice(page, { keyboardHeight: 300 });
  await openLiveRoom(page, account);
  await joinLiveTraining(page);
  const videoFrame = page.locator('iframe[title="Transmisja"]');
  // The position is measured before the chat and the keyboard open. The later comparison is exact,
  // so even a shift of one pixel fails.
  const portraitVideoRect = await videoFrame.boundingBox();
  await acceptChatRules(page);
  await page.getByRole('textbox').tap();
  await expect(getButton(page, 'Wyślij')).toBeVisible();
  expect(await videoFrame.boundingBox()).toEqual(portraitVideoRect);
  await page.setViewportSize({ width: 800, height: 360 });
  // The rotated screen is 360 pixels high, and the limit leaves a few pixels of tolerance. Polling
  // allows for the time the layout needs.
  await expect.poll(async () => (await videoFrame.boundingBox())?.height).toBeLessThan(365);
  await expect(getButton(page, 'Wyjdź z transmisji')).toBeInViewport();
});

test('shows the final page instead of the chat when the live training ends, and Back leads to the Today tab', async ({
  page,
  account,
}) => {
  // The training started five minutes ago instead of being about to start, so it can end in the
  // usual way.
  const trainingId = await openLiveRoom(page, account, {
    startsInMinutes: -5,
    day: { live_end_html: '<h1>Do jutra!</h1>' },
  });
  await joinLiveTraining(page);
  await expectStreamState(page, 'playing, heard');
  await getButton(page, 'Rozwiń czat').tap();
  await controlLive(trainingId, { end: true });
  const endPageHeading = page
    .frameLocator('iframe[title="Trening na żywo"]')
    .getByRole('heading', { name: 'Do jutra!' });
  await expect(endPageHeading).toBeVisible();
  // The chat must be gone from the document, not merely covered by the final page.
  await expect(getButton(page, 'Zwiń czat')).toHaveCount(0);
  await expectStreamState(page, 'none');
  // No question about leaving appears here, because there is no stream left to leave.
  await page.keyboard.press('Escape');
  await expect(page).toHaveURL('/');
});

test('shows that a live training has ended while the room was loading, even if the device clock is slow', async ({
  page,
  account,
}) => {
  const { training: trainingId } = await createLiveTraining(account, { startsInMinutes: 5 });
  // The training starts in five minutes, but on this slow clock it seems to be ten minutes away.
  // The app therefore cannot learn from the device time that it is over.
  await page.clock.install({ time: Date.now() - 5 * 60_000 });
  await page.route('**/rest/v1/trainings?*live_youtube_url*', async (route) => {
    // The order creates the situation: the response is fetched first, then the training ends, and
    // only then does the app receive the outdated response. Ending it earlier would put the end
    // into the response itself.
    const response = await route.fetch();
    await controlLive(trainingId, { end: true });
    await route.fulfill({ response });
  });
  await page.goto(`/training/live/${trainingId}`);
  await expect(page.getByRole('heading', { name: 'Transmisja zakończona' })).toBeVisible();
  await expectStreamState(page, 'none');
});

test('opening the live room twenty times leaves no sound, iframe, timer or event listener behind', async ({
  page,
  account,
}) => {
  await page.addInitScript(() => {
    const timers = new Set<unknown>();
    // Keeps the original functions under local names. The replacements below call these, so they
    // do not call themselves.
    const { setInterval, clearInterval } = window;
    Object.assign(window, {
      timers,
      setInterval: (...input: Parameters<typeof setInterval>) => {
        const timerId = setInterval(...input);
        timers.add(timerId);
        return timerId;
      },
      clearInterval: (id: number) => {
        // Only intervals are tracked. An ID that is not in the set is ignored, so clearing twice
        // does not distort the count.
        timers.delete(id);
        clearInterval(id);
      },
    });
  });
  await createLiveTraining(account, STARTING_SOON_OPTIONS);
  const cdpSession = await page.context().newCDPSession(page);
  const measureResources = async () => {
    // Listeners on discarded elements count until the memory is cleaned up, so this must happen
    // before the measurement.
    await cdpSession.send('HeapProfiler.collectGarbage');
    const { jsEventListeners: listenerCount } = await cdpSession.send('Memory.getDOMCounters');
    const timerCount = await page.evaluate(() => (window as unknown as { timers: Set<unknown> }).timers.size);
    return {
      listeners: listenerCount,
      timers: timerCount,
      frames: page.frames().length,
      sound: await readStreamState(page),
    };
  };
  const visitLiveRoom = async () => {
    await joinLiveTraining(page);
    await expect(getButton(page, 'Wyjdź z transmisji')).toBeVisible();
    // On the Today tab, the button only opens the room, where the stream is still silent. The user
    // has not joined, so leaving needs no confirmation.
    await expectStreamState(page, 'playing, silent');
    await getButton(page, 'Wyjdź z transmisji').tap();
    await expect(page).toHaveURL('/');
  };

  await page.goto('/');
  const visitCount = 20;
  await visitLiveRoom();
  // The first visit may load things that rightly stay, so it serves as the baseline instead of the
  // state before it.
  const resourcesAfterFirstVisit = await measureResources();
  // Starting at 1 gives 19 further visits, 20 in total.
  for (let visitIndex = 1; visitIndex < visitCount; visitIndex++) await visitLiveRoom();
  // The URL changes a moment before the last live room has been removed. One additional timer is allowed, because crash
  // reporting can start its timer late.
  await expect(async () => {
    const currentResources = await measureResources();
    expect(currentResources.sound).toBe('none');
    // The main page counts as a frame, so 1 means that no iframe is left.
    expect(currentResources.frames).toBe(1);
    expect(currentResources.timers).toBeLessThanOrEqual(resourcesAfterFirstVisit.timers + 1);
    // If each of the 19 further visits left just one listener behind, the growth would be at least
    // 19 and the check would fail. Smaller growth that does not depend on the visits is accepted.
    expect(currentResources.listeners - resourcesAfterFirstVisit.listeners).toBeLessThan(visitCount - 1);
  }).toPass({ timeout: 60_000 });
});
