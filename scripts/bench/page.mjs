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

/** Milliseconds from the tap to the text of the next screen. */
export async function tapTo(page, tap, text) {
  const drawn = page.evaluate(
    ([source, wanted]) => {
      const tapped = new Promise((resolve) =>
        addEventListener('pointerdown', () => resolve(performance.now()), { once: true, capture: true }),
      );
      return tapped.then(async (start) => (await new Function(`return ${source}`)()(wanted)) - start);
    },
    [whenDrawn.toString(), text],
  );
  await tap.click();
  return drawn;
}

/** Frames a second while `action` runs. */
export async function frameRate(page, action) {
  await page.evaluate(() => {
    const counter = { frames: 0, start: performance.now() };
    globalThis.frameCounter = counter;
    const count = () => {
      counter.frames++;
      if (globalThis.frameCounter === counter) requestAnimationFrame(count);
    };
    requestAnimationFrame(count);
  });
  await action();
  return page.evaluate(() => {
    const { frames, start } = globalThis.frameCounter;
    globalThis.frameCounter = null;
    return (frames * 1000) / (performance.now() - start);
  });
}
