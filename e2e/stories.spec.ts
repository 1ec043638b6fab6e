import { expect, type Page, test } from '@playwright/test';

/** A control that the screen reader could only call "button". */
const NAMELESS = /^\s*- (button|link|checkbox|radio|switch|tab|slider|textbox)\b(?! ").*$/gm;

const STORY = /^(tokeny|komponenty|ekrany)/;

/** The stories on a page that leave the same picture when what they draw is hidden. */
async function blanks(page: Page): Promise<string[]> {
  const found: string[] = [];
  for (const story of await page.getByTestId(STORY).all()) {
    const picture = await story.screenshot();
    await story.evaluate((frame) => {
      for (const child of frame.children) (child as HTMLElement).style.visibility = 'hidden';
    });
    if (picture.equals(await story.screenshot()))
      found.push(`${await story.getAttribute('data-testid')}: shows nothing`);
  }
  return found;
}

/** Screens by their own address, components with all their stories on one page. */
async function addresses(page: Page): Promise<string[]> {
  await page.goto('/dev/design');
  const found: string[] = [];
  for (const tab of ['Tokeny', 'Komponenty', 'Ekrany']) {
    await page.getByRole('tab', { name: tab }).click();
    found.push(...(await testIds(page)));
  }
  return found;
}

const testIds = (page: Page) =>
  page.getByTestId(STORY).evaluateAll((all) => all.map((one) => one.dataset.testid as string));

/** What is wider than the page, or than the part of it that scrolls down. */
const scrollsSideways = () =>
  [...document.querySelectorAll('*')]
    .filter((one) => {
      const { overflowX, overflowY } = getComputedStyle(one);
      const scrollsDown =
        one === document.scrollingElement || (/auto|scroll/.test(overflowY) && overflowX === 'hidden');
      return scrollsDown && one.scrollWidth > one.clientWidth;
    })
    .map((one) => `${one.scrollWidth - one.clientWidth} too wide: ${one.textContent?.slice(0, 60)}`);

async function faults(page: Page, id: string): Promise<string[]> {
  const found: string[] = [];
  const report = (what: string) => found.push(`${id}: ${what}`);
  page.removeAllListeners().on('pageerror', (error) => report(error.message));
  page.on('console', (message) => {
    if (['error', 'warning'].includes(message.type())) report(message.text());
  });
  await page.goto(`/dev/design/${id}`);
  const first = page.getByTestId(new RegExp(`^${id}`)).first();
  const opened = await first.waitFor({ timeout: 20_000 }).then(
    () => true,
    () => false,
  );
  if (!opened) return [...found, `${id}: does not open`];
  await page.evaluate(() => document.fonts.ready);
  for (const line of (await page.locator('body').ariaSnapshot()).match(NAMELESS) ?? []) report(`nameless${line}`);
  for (const wide of await page.evaluate(scrollsSideways)) report(wide);
  return found;
}

for (const fontScale of [1, 2]) {
  test(`every story stands at font scale ${fontScale}`, async ({ context, page }) => {
    test.setTimeout(600_000);
    await context.addInitScript((scale) => Object.assign(globalThis, { device: { fontScale: scale } }), fontScale);
    const open = await addresses(page);
    expect(open).toContain('komponenty-button');
    const found: string[] = [];
    const walk = async (tab: Page) => {
      for (let id = open.shift(); id; id = open.shift()) {
        found.push(...(await faults(tab, id)));
        if (fontScale === 1) found.push(...(await blanks(tab)));
      }
    };
    await Promise.all([page, await context.newPage(), await context.newPage()].map(walk));
    expect(found).toEqual([]);
  });
}
