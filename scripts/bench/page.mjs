// Functions that control the browser and measure times in it.

export const median = (numbers) => numbers.toSorted((a, b) => a - b)[Math.floor(numbers.length / 2)];

/** Runs in the page. Waits until the text is visible and returns the time since the page began to load, in ms. */
const waitForText = (text) =>
  new Promise((resolve, reject) => {
    const deadline = performance.now() + 30_000;
    const checkText = () => {
      // biome-ignore lint/performance/useDomNodeTextContent: it also contains the text of hidden screens
      const isVisible = document.body?.innerText.replaceAll('\u00a0', ' ').includes(text);
      if (isVisible) requestAnimationFrame(() => setTimeout(() => resolve(performance.now())));
      else if (performance.now() < deadline) requestAnimationFrame(checkText);
      else reject(new Error(`"${text}" does not appear`));
    };
    checkText();
  });

/** Opens a page with an empty cache and a phone's screen size. The CPU is `cpuSlowdown` times slower than normal. */
export async function openPage(browser, { cpuSlowdown = 1, storageState } = {}) {
  const context = await browser.newContext({
    viewport: { width: 360, height: 800 },
    locale: 'pl-PL',
    timezoneId: 'Europe/Warsaw',
    storageState,
  });
  const page = await context.newPage();
  if (cpuSlowdown > 1) {
    const session = await context.newCDPSession(page);
    await session.send('Emulation.setCPUThrottlingRate', { rate: cpuSlowdown });
  }
  return page;
}

/** Opens a URL with an empty cache. Returns the time until the text is visible, in ms. */
export async function measureFirstVisit(browser, address, text, options) {
  const page = await openPage(browser, options);
  await page.goto(address, { waitUntil: 'commit' });
  const time = await page.evaluate(waitForText, text);
  await page.context().close();
  return time;
}

/** Returns the time from a user's action until the text is visible, in ms. The action begins with this DOM event. */
async function measureUntilText(page, event, action, text) {
  const durationMs = page.evaluate(
    ([waitForTextSource, eventName, expectedText]) => {
      const started = new Promise((resolve) =>
        addEventListener(eventName, () => resolve(performance.now()), { once: true, capture: true }),
      );
      return started.then(async (start) => (await new Function(`return ${waitForTextSource}`)()(expectedText)) - start);
    },
    [waitForText.toString(), event, text],
  );
  await page.waitForTimeout(50); // The page adds its event listener meanwhile.
  await action();
  return durationMs;
}
export const measureTap = (page, button, text) => measureUntilText(page, 'pointerdown', () => button.click(), text);
export const measureEnterKey = (page, text) =>
  measureUntilText(page, 'keydown', () => page.keyboard.press('Enter'), text);

/** Returns how many frames per second the page shows while `action` runs, and its CPU time for each frame, in ms. */
export async function frames(page, action) {
  const session = await page.context().newCDPSession(page);
  await session.send('Performance.enable');
  const getTotalWorkMs = async () => {
    const { metrics } = await session.send('Performance.getMetrics');
    return metrics.find(({ name }) => name === 'TaskDuration').value * 1000;
  };
  await page.evaluate(() => {
    const counter = { frames: 0, start: performance.now() };
    globalThis.frameCounter = counter;
    const count = () => {
      counter.frames++;
      if (globalThis.frameCounter === counter) requestAnimationFrame(count);
    };
    requestAnimationFrame(count);
  });
  const workBeforeMs = await getTotalWorkMs();
  await action();
  const workMs = (await getTotalWorkMs()) - workBeforeMs;
  const { frameCount, durationMs } = await page.evaluate(() => {
    const { frames: frameCount, start } = globalThis.frameCounter;
    globalThis.frameCounter = null;
    return { frameCount, durationMs: performance.now() - start };
  });
  return { framesPerSecond: (frameCount * 1000) / durationMs, workPerFrameMs: workMs / frameCount };
}

/** Returns how much code the page has executed when the text is visible, in thousands of characters. */
export async function measureExecutedCode(browser, address, text, storageState) {
  const page = await openPage(browser, { storageState });
  const session = await page.context().newCDPSession(page);
  await session.send('Profiler.enable');
  await session.send('Profiler.startPreciseCoverage', { callCount: false, detailed: false });
  await page.goto(address, { waitUntil: 'commit' });
  await page.evaluate(waitForText, text);
  const { result } = await session.send('Profiler.takePreciseCoverage');
  await page.context().close();
  let executedCharacters = 0;
  for (const { functions } of result.filter(({ url }) => url.startsWith(address))) {
    const ranges = functions.map(({ ranges: [whole] }) => whole).toSorted((a, b) => a.startOffset - b.startOffset);
    const isExecuted = new Uint8Array(Math.max(0, ...ranges.map(({ endOffset }) => endOffset)));
    // The range of a nested function comes after the range of the function around it, and replaces its value.
    for (const { startOffset, endOffset, count } of ranges) isExecuted.fill(count > 0 ? 1 : 0, startOffset, endOffset);
    executedCharacters += isExecuted.reduce((sum, one) => sum + one, 0);
  }
  return executedCharacters / 1000;
}
