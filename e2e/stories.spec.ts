import { expect, type Page, test } from '@playwright/test';

/** A control without a name. A screen reader would only read its role, for example "button". */
const UNNAMED_CONTROL = /^\s*- (button|link|checkbox|radio|switch|tab|slider|textbox)\b(?! ").*$/gm;

/** The `testID` of a story. */
const STORY_ID = /^(tokeny|komponenty|ekrany)/;

async function openCatalogue(page: Page) {
  await page.goto('/dev/design');
  await page.getByRole('tablist').waitFor();
}

/** Returns the IDs of all pages in the catalogue. Each story of a screen has its own page. A component has only one. */
async function readStoryIds(page: Page): Promise<string[]> {
  await openCatalogue(page);
  const storyIds: string[] = [];
  for (const tab of ['Tokeny', 'Komponenty', 'Ekrany']) {
    await page.getByRole('tab', { name: tab }).tap();
    storyIds.push(
      ...(await page
        .getByTestId(STORY_ID)
        .evaluateAll((stories) => stories.map((story) => story.dataset.testid as string))),
    );
  }
  return storyIds;
}

/**
 * Opens a story without reloading the app, because a reload takes ten times as long. Returns false if the story does
 * not appear.
 */
async function openStory(page: Page, id: string): Promise<boolean> {
  const story = page.getByTestId(new RegExp(`^${id}(--|$)`)).first();
  let timeoutMs = 1000;
  const navigate = async () => {
    timeoutMs *= 2;
    await page.evaluate((path) => {
      history.pushState(null, '', path);
      dispatchEvent(new PopStateEvent('popstate'));
    }, `/dev/design/${id}`);
    // If a sheet is open, the first attempt only closes the sheet, as the Back button of the browser does.
    await story.waitFor({ timeout: timeoutMs });
  };
  try {
    await expect(navigate).toPass({ timeout: 60_000 });
    return true;
  } catch {
    return false;
  }
}

/** Finds content that is wider than the page or than the vertical scroll area that contains it. */
const findHorizontalOverflow = () =>
  [...document.querySelectorAll('*')]
    .filter((element) => {
      const { overflowX, overflowY } = getComputedStyle(element);
      const isVerticalScroller =
        element === document.scrollingElement || (/auto|scroll/.test(overflowY) && overflowX === 'hidden');
      return isVerticalScroller && element.scrollWidth > element.clientWidth;
    })
    .map((element) => `${element.scrollWidth - element.clientWidth} too wide: ${element.textContent?.slice(0, 60)}`);

/**
 * Finds words that continue in the next line without a hyphen. It only checks the stories of whole screens, and ignores
 * email addresses.
 */
const findBrokenWords = () => {
  const problems: string[] = [];
  if (document.querySelector('[data-testid^="ekrany"]')?.clientWidth !== innerWidth) return problems;
  const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
  for (let text = texts.nextNode() as Text | null; text; text = texts.nextNode() as Text | null) {
    for (const { 0: word, index } of text.data.matchAll(/(?<!\S)(?:e-)?\p{L}+(?!\S*@)/giu)) {
      const wordRange = document.createRange();
      wordRange.setStart(text, index);
      wordRange.setEnd(text, index + word.length);
      const lineTops = new Set([...wordRange.getClientRects()].filter(({ width }) => width).map(({ top }) => top));
      if (lineTops.size > 1) problems.push(`broken word: ${word}`);
    }
  }
  return problems;
};

/**
 * Finds controls that are too small for a finger. Links within a text may be smaller. Their `clientWidth` is 0, because
 * they are inline elements.
 */
const findSmallTouchTargets = () =>
  [...document.querySelectorAll('[role="button"], [role="link"], [role="checkbox"], [role="radio"], [role="tab"]')]
    .filter((control) => control.clientWidth && !control.closest('[inert], [aria-hidden="true"]'))
    .flatMap((control) => {
      const sizes = [control, ...control.children].map((part) => part.getBoundingClientRect());
      const [width, height] = [
        Math.max(...sizes.map((size) => size.width)),
        Math.max(...sizes.map((size) => size.height)),
      ];
      const name = control.getAttribute('aria-label') ?? control.textContent;
      return width < 43.5 || height < 43.5 ? `${name} is only ${width} x ${height}` : [];
    });

/** Finds stories that show nothing: the screenshot stays the same when their content is hidden. */
async function findBlankStories(page: Page): Promise<string[]> {
  const takeScreenshot = () => page.screenshot({ type: 'jpeg', animations: 'disabled' });
  const problems: string[] = [];
  for (const story of await page.getByTestId(STORY_ID).all()) {
    await story.scrollIntoViewIfNeeded();
    const screenshot = await takeScreenshot();
    await story.evaluate((frame) => {
      // A sheet is not inside the frame of its story.
      for (const element of [...frame.children, ...document.querySelectorAll('[role="dialog"]')])
        (element as HTMLElement).style.visibility = 'hidden';
    });
    if (screenshot.equals(await takeScreenshot())) problems.push(`${await story.getAttribute('data-testid')} is blank`);
  }
  return problems;
}

for (const { fontScale, width } of [
  { fontScale: 1, width: 360 },
  { fontScale: 2, width: 320 },
]) {
  test(`every story is correct at font scale ${fontScale} and a width of ${width} points`, async ({
    context,
    page,
  }) => {
    test.setTimeout(600_000);
    await context.addInitScript((scale) => Object.assign(globalThis, { device: { fontScale: scale } }), fontScale);
    const ids = await readStoryIds(page);
    expect(ids).toContain('komponenty-button');
    const problems: string[] = [];
    const checkStories = async (tab: Page) => {
      let id: string | undefined;
      const report = (problem: string) => problems.push(`${id}: ${problem}`);
      tab.on('pageerror', (error) => report(error.message));
      tab.on('console', (message) => {
        if (['error', 'warning'].includes(message.type())) report(message.text());
      });
      await tab.setViewportSize({ width, height: 800 });
      await openCatalogue(tab);
      for (id = ids.shift(); id; id = ids.shift()) {
        if (!(await openStory(tab, id))) {
          report('does not open');
          await openCatalogue(tab); // the error must not affect the next story
          continue;
        }
        for (const line of (await tab.locator('body').ariaSnapshot()).match(UNNAMED_CONTROL) ?? [])
          report(`nameless${line}`);
        for (const overflow of await tab.evaluate(findHorizontalOverflow)) report(overflow);
        for (const word of await tab.evaluate(findBrokenWords)) report(word);
        for (const target of await tab.evaluate(findSmallTouchTargets)) report(target);
        if (fontScale === 1) problems.push(...(await findBlankStories(tab)));
      }
    };
    await Promise.all([page, await context.newPage(), await context.newPage()].map(checkStories));
    expect(problems).toEqual([]);
  });
}

test('the close button of a sheet has the focus at first, and the Escape key closes the sheet', async ({ page }) => {
  await page.goto('/dev/design/ekrany-player-lista-czesci--default');
  await expect(page.getByRole('button', { name: 'Zamknij' })).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(page.getByRole('dialog')).toBeHidden();
});

test('a dialog that is open at the start of a story can be closed, so that the user can leave the story', async ({
  page,
}) => {
  for (const story of ['a--profile-logout', 'a--your-data-leave', 'a--delete-confirm', 'b--profile-logout']) {
    await page.goto(`/dev/design/ekrany-warianty-profil-${story}`);
    const question = page.getByRole('dialog');
    await expect(question).toBeVisible();
    // The dialog does not react to the keyboard until it has faded in.
    await expect(async () => {
      await page.keyboard.press('Escape');
      await expect(question).toBeHidden({ timeout: 2000 });
    }).toPass();
  }
});

test('a flow shows the screens of the profile one after the other, in each design', async ({ page }) => {
  await page.clock.install();
  for (const design of ['a', 'b', 'c']) {
    await page.goto(`/dev/design/flow/profil-${design}`);
    await expect(page.getByRole('heading', { name: 'Profil', exact: true })).toBeVisible();
    for (const title of [/^Przypomi?n/, 'Twoje nagrody', 'Pomoc i kontakt', /^(Co się stanie|Usuń konto)/]) {
      await expect(async () => {
        await page.clock.runFor(500);
        expect(await page.getByRole('heading', { name: title }).count()).toBeGreaterThan(0);
      }).toPass({ intervals: [0], timeout: 60_000 });
    }
  }
});
