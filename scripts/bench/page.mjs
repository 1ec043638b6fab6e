// Functions that control the browser and measure times in it.

/** In the benchmarks with a slow CPU, the CPU is this many times slower than normal. */
export const CPU_SLOWDOWN = 4;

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
    const cdpSession = await context.newCDPSession(page);
    await cdpSession.send('Emulation.setCPUThrottlingRate', { rate: cpuSlowdown });
  }
  return page;
}

/** Opens a URL with an empty cache. Returns the time until the text is visible, in ms. */
export async function measureFirstVisit(browser, url, expectedText, pageOptions) {
  const page = await openPage(browser, pageOptions);
  await page.goto(url, { waitUntil: 'commit' });
  const visibleAfterMs = await page.evaluate(waitForText, expectedText);
  await page.context().close();
  return visibleAfterMs;
}

/** Returns the time from a user action until the text is visible, in ms. The action starts with `firstEventName`. */
async function measureUntilText(page, firstEventName, action, text) {
  const durationMs = page.evaluate(
    ([waitForTextSource, eventName, expectedText]) => {
      const actionStartedPromise = new Promise((resolve) =>
        addEventListener(eventName, () => resolve(performance.now()), { once: true, capture: true }),
      );
      return actionStartedPromise.then(
        async (start) => (await new Function(`return ${waitForTextSource}`)()(expectedText)) - start,
      );
    },
    [waitForText.toString(), firstEventName, text],
  );
  await page.waitForTimeout(50); // Gives the page time to add its event listener.
  await action();
  return durationMs;
}
export const measureTap = (page, button, text) => measureUntilText(page, 'pointerdown', () => button.click(), text);
export const measureEnterKey = (page, text) =>
  measureUntilText(page, 'keydown', () => page.keyboard.press('Enter'), text);

/** Returns how many frames per second the page shows while `action` runs, and the CPU time per frame, in ms. */
export async function frames(page, action) {
  const cdpSession = await page.context().newCDPSession(page);
  await cdpSession.send('Performance.enable');
  const getTotalWorkMs = async () => {
    const { metrics } = await cdpSession.send('Performance.getMetrics');
    return metrics.find(({ name }) => name === 'TaskDuration').value * 1000;
  };
  await page.evaluate(() => {
    const frameCounter = { frames: 0, start: performance.now() };
    globalThis.frameCounter = frameCounter;
    const countFrame = () => {
      frameCounter.frames++;
      if (globalThis.frameCounter === frameCounter) requestAnimationFrame(countFrame);
    };
    requestAnimationFrame(countFrame);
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

/** Returns how much code the page has executed before the text is visible, in thousands of characters. */
export async function measureExecutedCode(browser, pageUrl, text, storageState) {
  const page = await openPage(browser, { storageState });
  const cdpSession = await page.context().newCDPSession(page);
  await cdpSession.send('Profiler.enable');
  await cdpSession.send('Profiler.startPreciseCoverage', { callCount: false, detailed: false });
  await page.goto(pageUrl, { waitUntil: 'commit' });
  await page.evaluate(waitForText, text);
  const { result: scriptCoverage } = await cdpSession.send('Profiler.takePreciseCoverage');
  await page.context().close();
  let executedCharacters = 0;
  for (const { functions } of scriptCoverage.filter(({ url }) => url.startsWith(pageUrl))) {
    const functionRanges = functions
      .map(({ ranges: [functionRange] }) => functionRange)
      .toSorted((a, b) => a.startOffset - b.startOffset);
    const isExecuted = new Uint8Array(Math.max(0, ...functionRanges.map(({ endOffset }) => endOffset)));
    // The range of a nested function comes after the range of the function around it, and replaces its value.
    for (const { startOffset, endOffset, count } of functionRanges)
      isExecuted.fill(count > 0 ? 1 : 0, startOffset, endOffset);
    executedCharacters += isExecuted.reduce((sum, value) => sum + value, 0);
  }
  return executedCharacters / 1000;
}
