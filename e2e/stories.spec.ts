import { expect, type Page, test } from '@playwright/test';

/** Finds controls without a name. A screen reader would only announce their role, for example "button". */
const UNNAMED_CONTROL_PATTERN = /^\s*- (button|link|checkbox|radio|switch|tab|slider|textbox)\b(?! ").*$/gm;

/** The `testID` of a story. */
const STORY_ID_PATTERN = /^(tokeny|komponenty|ekrany)/;

async function openCatalogue(page: Page) {
  await page.goto('/dev/design');
  await page.getByRole('tablist').waitFor();
}

/** Returns the IDs of all pages in the catalogue: one page for each story of a screen, and one for each component. */
async function readStoryIds(page: Page): Promise<string[]> {
  await openCatalogue(page);
  const storyIds: string[] = [];
  for (const tabName of ['Tokeny', 'Komponenty', 'Ekrany']) {
    await page.getByRole('tab', { name: tabName }).tap();
    storyIds.push(
      ...(await page
        .getByTestId(STORY_ID_PATTERN)
        .evaluateAll((stories) => stories.map((story) => story.dataset.testid as string))),
    );
  }
  return storyIds;
}

/**
 * Opens a story without reloading the app, because a reload takes ten times as long. Returns false if the story does
 * not appear.
 */
async function openStory(page: Page, storyId: string): Promise<boolean> {
  const story = page.getByTestId(new RegExp(`^${storyId}(--|$)`)).first();
  let timeoutMs = 1000;
  const navigateToStory = async () => {
    timeoutMs *= 2;
    await page.evaluate((path) => {
      history.pushState(null, '', path);
      dispatchEvent(new PopStateEvent('popstate'));
    }, `/dev/design/${storyId}`);
    // If a sheet is open, the first attempt only closes the sheet, as the Back button of the browser does.
    await story.waitFor({ timeout: timeoutMs });
  };
  try {
    await expect(navigateToStory).toPass({ timeout: 60_000 });
    return true;
  } catch {
    return false;
  }
}

/** Finds content that is wider than the page, or wider than the vertical scroll area that contains it. */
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
  const brokenWords: string[] = [];
  if (document.querySelector('[data-testid^="ekrany"]')?.clientWidth !== innerWidth) return brokenWords;
  const textNodes = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
  for (let textNode = textNodes.nextNode() as Text | null; textNode; textNode = textNodes.nextNode() as Text | null) {
    for (const { 0: word, index } of textNode.data.matchAll(/(?<!\S)(?:e-)?\p{L}+(?!\S*@)/giu)) {
      const wordRange = document.createRange();
      wordRange.setStart(textNode, index);
      wordRange.setEnd(textNode, index + word.length);
      const lineTops = new Set([...wordRange.getClientRects()].filter(({ width }) => width).map(({ top }) => top));
      if (lineTops.size > 1) brokenWords.push(`broken word: ${word}`);
    }
  }
  return brokenWords;
};

/**
 * Finds controls that are too small for a finger. Links inside a text are allowed to be smaller. Their `clientWidth` is
 * 0, because they are inline elements.
 */
const findSmallTouchTargets = () =>
  [...document.querySelectorAll('[role="button"], [role="link"], [role="checkbox"], [role="radio"], [role="tab"]')]
    .filter((control) => control.clientWidth && !control.closest('[inert], [aria-hidden="true"]'))
    .flatMap((control) => {
      const elementRects = [control, ...control.children].map((element) => element.getBoundingClientRect());
      const [width, height] = [
        Math.max(...elementRects.map((rect) => rect.width)),
        Math.max(...elementRects.map((rect) => rect.height)),
      ];
      const controlName = control.getAttribute('aria-label') ?? control.textContent;
      return width < 43.5 || height < 43.5 ? `${controlName} is only ${width} x ${height}` : [];
    });

/** Returns everything that the checks above find in the open story. */
async function findProblems(page: Page): Promise<string[]> {
  const accessibilityTree = await page.locator('body').ariaSnapshot();
  const unnamedControls = accessibilityTree.match(UNNAMED_CONTROL_PATTERN) ?? [];
  return [
    ...unnamedControls.map((control) => `nameless${control}`),
    ...(await page.evaluate(findHorizontalOverflow)),
    ...(await page.evaluate(findBrokenWords)),
    ...(await page.evaluate(findSmallTouchTargets)),
  ];
}

/** Finds stories that show nothing. Their screenshot does not change when their content is hidden. */
async function findBlankStories(page: Page): Promise<string[]> {
  const takeScreenshot = () => page.screenshot({ type: 'jpeg', animations: 'disabled' });
  const blankStories: string[] = [];
  for (const story of await page.getByTestId(STORY_ID_PATTERN).all()) {
    await story.scrollIntoViewIfNeeded();
    const screenshotWithContent = await takeScreenshot();
    await story.evaluate((storyElement) => {
      // A sheet is rendered outside the element of its story.
      for (const element of [...storyElement.children, ...document.querySelectorAll('[role="dialog"]')])
        (element as HTMLElement).style.visibility = 'hidden';
    });
    if (screenshotWithContent.equals(await takeScreenshot()))
      blankStories.push(`${await story.getAttribute('data-testid')} is blank`);
  }
  return blankStories;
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
    const storyIds = await readStoryIds(page);
    expect(storyIds).toContain('komponenty-button');
    const problems: string[] = [];
    const checkStories = async (cataloguePage: Page) => {
      let currentStoryId: string | undefined;
      const reportProblem = (problem: string) => problems.push(`${currentStoryId}: ${problem}`);
      cataloguePage.on('pageerror', (error) => reportProblem(error.message));
      cataloguePage.on('console', (message) => {
        if (['error', 'warning'].includes(message.type())) reportProblem(message.text());
      });
      await cataloguePage.setViewportSize({ width, height: 800 });
      await openCatalogue(cataloguePage);
      for (currentStoryId = storyIds.shift(); currentStoryId; currentStoryId = storyIds.shift()) {
        if (!(await openStory(cataloguePage, currentStoryId))) {
          reportProblem('does not open');
          await openCatalogue(cataloguePage); // the error must not affect the next story
          continue;
        }
        for (const problem of await findProblems(cataloguePage)) reportProblem(problem);
        if (fontScale === 1) problems.push(...(await findBlankStories(cataloguePage)));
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
  for (const storyId of ['a--profile-logout', 'a--your-data-leave', 'a--delete-confirm', 'b--profile-logout']) {
    await page.goto(`/dev/design/ekrany-warianty-profil-${storyId}`);
    const openDialog = page.getByRole('dialog');
    await expect(openDialog).toBeVisible();
    // The dialog does not react to the keyboard until it has faded in.
    await expect(async () => {
      await page.keyboard.press('Escape');
      await expect(openDialog).toBeHidden({ timeout: 2000 });
    }).toPass();
  }
});

test('a flow shows the profile screens one after another, in each design', async ({ page }) => {
  await page.clock.install();
  for (const profileDesign of ['a', 'b', 'c']) {
    await page.goto(`/dev/design/flow/profil-${profileDesign}`);
    await expect(page.getByRole('heading', { name: 'Profil', exact: true })).toBeVisible();
    for (const screenTitle of [/^Przypomi?n/, 'Twoje nagrody', 'Pomoc i kontakt', /^(Co się stanie|Usuń konto)/]) {
      await expect(async () => {
        await page.clock.runFor(500);
        expect(await page.getByRole('heading', { name: screenTitle }).count()).toBeGreaterThan(0);
      }).toPass({ intervals: [0], timeout: 60_000 });
    }
  }
});
