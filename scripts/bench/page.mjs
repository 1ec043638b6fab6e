// How the measures use the browser.

export const median = (numbers) => numbers.toSorted((a, b) => a - b)[Math.floor(numbers.length / 2)];

/** Runs in the page: resolves with the time at which the text stands on the screen, in ms since the page began. */
const whenDrawn = (text) =>
  new Promise((resolve, reject) => {
    const latest = performance.now() + 30_000;
    const look = () => {
      // biome-ignore lint/performance/useDomNodeTextContent: the text of hidden screens does not count
      const isDrawn = document.body?.innerText.replaceAll('\u00a0', ' ').includes(text);
      if (isDrawn) requestAnimationFrame(() => setTimeout(() => resolve(performance.now())));
      else if (performance.now() < latest) requestAnimationFrame(look);
      else reject(new Error(`"${text}" does not appear`));
    };
    look();
  });

/** A new page with an empty cache, on a phone's screen; `slowed` is how many times slower the processor is. */
export async function openPage(browser, { slowed = 1, storageState } = {}) {
  const context = await browser.newContext({
    viewport: { width: 360, height: 800 },
    locale: 'pl-PL',
    timezoneId: 'Europe/Warsaw',
    storageState,
  });
  const page = await context.newPage();
  if (slowed > 1) {
    const session = await context.newCDPSession(page);
    await session.send('Emulation.setCPUThrottlingRate', { rate: slowed });
  }
  return page;
}

/** Milliseconds from a first visit to the text. */
export async function firstText(browser, address, text, options) {
  const page = await openPage(browser, options);
  await page.goto(address, { waitUntil: 'commit' });
  const time = await page.evaluate(whenDrawn, text);
  await page.context().close();
  return time;
}

/** Milliseconds from what she does, which begins with this event, to the text on the screen. */
async function actTo(page, event, act, text) {
  const drawn = page.evaluate(
    ([source, first, wanted]) => {
      const begun = new Promise((resolve) =>
        addEventListener(first, () => resolve(performance.now()), { once: true, capture: true }),
      );
      return begun.then(async (start) => (await new Function(`return ${source}`)()(wanted)) - start);
    },
    [whenDrawn.toString(), event, text],
  );
  await page.waitForTimeout(50); // until the page listens
  await act();
  return drawn;
}
export const tapTo = (page, tap, text) => actTo(page, 'pointerdown', () => tap.click(), text);
export const enterTo = (page, text) => actTo(page, 'keydown', () => page.keyboard.press('Enter'), text);

/** Frames a second while `action` runs, and the milliseconds that the page works for each. */
export async function frames(page, action) {
  const session = await page.context().newCDPSession(page);
  await session.send('Performance.enable');
  const workSoFar = async () => {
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
  const before = await workSoFar();
  await action();
  const work = (await workSoFar()) - before;
  const { drawn, time } = await page.evaluate(() => {
    const { frames: drawn, start } = globalThis.frameCounter;
    globalThis.frameCounter = null;
    return { drawn, time: performance.now() - start };
  });
  return { rate: (drawn * 1000) / time, work: work / drawn };
}

/** Characters of code, in thousands, that have run by the time the text stands there. */
export async function codeRun(browser, address, text, storageState) {
  const page = await openPage(browser, { storageState });
  const session = await page.context().newCDPSession(page);
  await session.send('Profiler.enable');
  await session.send('Profiler.startPreciseCoverage', { callCount: false, detailed: false });
  await page.goto(address, { waitUntil: 'commit' });
  await page.evaluate(whenDrawn, text);
  const { result } = await session.send('Profiler.takePreciseCoverage');
  await page.context().close();
  let run = 0;
  for (const { functions } of result.filter(({ url }) => url.startsWith(address))) {
    const ranges = functions.map(({ ranges: [whole] }) => whole).toSorted((a, b) => a.startOffset - b.startOffset);
    const code = new Uint8Array(Math.max(0, ...ranges.map(({ endOffset }) => endOffset)));
    // What stands inside comes later and knows better.
    for (const { startOffset, endOffset, count } of ranges) code.fill(count > 0 ? 1 : 0, startOffset, endOffset);
    run += code.reduce((sum, one) => sum + one, 0);
  }
  return run / 1000;
}
