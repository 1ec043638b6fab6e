/*
 * Drives the plan catalogue, the plan screens and their sheets in a browser page, and checks what
 * the user sees after starting, leaving, restarting or completing a plan. Each test seeds the plan
 * history through `account` before it opens a URL, because the history decides which screen and
 * buttons appear. Buttons are found by their Polish accessible names, so a changed text in the app
 * also needs a change here. Tests that are about timing hold a request back or register a wait
 * before the tap that triggers it.
 */
import { ALMOST_FINISHED_RUN } from './account';
import { type Account, expect, getButton, getHeading, holdRequests, type Page, startTraining, test } from './support';

/**
 * Finds a plan in the catalogue. The title alone is not enough, because a screen that is still closing can contain
 * another button with the same title.
 */
const getPlanTile = (page: Page, title: string, detailsPattern = '') =>
  getButton(page, new RegExp(`^${title}\\. Prowadzi.*${detailsPattern}`));

/**
 * Returns one history entry per plan, without completed trainings: `createPlansInProgress(1, 2)`
 * gives `[{ plan: 1, started: 1 }, { plan: 2, started: 1 }]`. Callers spread the result, because
 * `setPlanHistory` takes each entry as a separate argument.
 */
const createPlansInProgress = (...planIds: number[]) => planIds.map((planId) => ({ plan: planId, started: 1 }));

test('a question helps the user to choose a plan, which they then start, restart and leave', async ({
  page,
  account,
}) => {
  await account.setPlanHistory();
  await page.goto('/plans');
  await getButton(page, 'Pomóż mi wybrać plan').tap();
  await getButton(page, /^Spokojnie, od podstaw/).tap();
  await expect(getHeading(page, 'Plany na spokojny start')).toBeVisible();
  await page.goBack();
  // Back must return to the question with its answers still usable, so the same answer is chosen a
  // second time.
  await getButton(page, /^Spokojnie, od podstaw/).tap();
  await getPlanTile(page, 'Pierwsze kroki').tap();

  await getButton(page, 'Rozpocznij ten plan').tap();
  await expect(getHeading(page, 'Plan "Pierwsze kroki" jest Twój')).toBeVisible();
  await getButton(page, 'Rozpoczynamy').tap();
  await expect(getButton(page, 'Rozpocznij trening · Dzień 1')).toBeVisible();

  // The button is at the bottom of the screen. After the restart, the screen scrolls to its top.
  await getButton(page, /^Rozpocznij plan od nowa/).tap();
  await getButton(page, 'Tak, rozpoczynam od nowa').tap();
  // `toBeVisible` would also accept a heading outside the viewport. Only `toBeInViewport` proves
  // that the screen has scrolled up from the button at the bottom.
  await expect(getHeading(page, 'Rozpoczynamy, Ania!')).toBeInViewport();
  await expect(page.getByRole('dialog')).toHaveCount(0);

  // The second tap must not press a button in the sheet that the first tap has opened.
  await getButton(page, /^Więcej/)
    .first()
    .dblclick();
  // The search is limited to the dialog, so this step fails if the second tap has closed the sheet
  // or pressed something in it that leads elsewhere.
  await page.getByRole('dialog').getByRole('button', { name: 'Zrezygnuj z planu' }).tap();
  await getButton(page, 'Tak, rezygnuję').tap();
  // The screen from which the plan was started is no longer in the history.
  await expect(getHeading(page, 'Plany na spokojny start')).toBeVisible();
  // The `$` requires the tile's name to end with the equipment or the reward. `[^.]*` cannot cross
  // a full stop, so a name that continues with ". W trakcie" does not match, which proves that the
  // plan is no longer in progress.
  await expect(getPlanTile(page, 'Pierwsze kroki', '(Mata|Nagroda: [^.]*)$')).toBeVisible();
  await getButton(page, 'Pokaż wszystkie plany').tap();
  await expect(page).toHaveURL('/plans');
});

test('a double tap on a plan opens it, but does not start it', async ({ page, account }) => {
  await account.setPlanHistory();
  await page.goto('/plans/question');
  await getButton(page, /^Spokojnie, od podstaw/).dblclick();
  const planButton = getPlanTile(page, 'Pierwsze kroki');
  // The second tap hits the position at which the next screen has its main button.
  const planButtonTop = (await planButton.boundingBox())?.y ?? 0;
  // `position` is measured from the tile's top left corner, so the tile's top is subtracted to
  // reach the height 755 on the screen. With a tile at 600, the offset is 155, and both clicks
  // land at 755 as long as the page does not scroll.
  await planButton.dblclick({ position: { x: 150, y: 755 - planButtonTop } });
  await expect(getButton(page, 'Rozpocznij ten plan')).toBeVisible();
  // A start request sent by mistake needs time to reach the server. Without this wait, the rows
  // could be read too early and the test would pass wrongly.
  await page.waitForLoadState('networkidle');
  expect(await account.readRows('v_active_programs')).toEqual([]);
});

test('shows the reward that the user gets for starting a plan', async ({ page, account }) => {
  await account.setPlanHistory();
  await page.goto('/plans');
  await getButton(page, 'Rodzaj').tap();
  await getButton(page, /^Pośladki\. 1 plan/).tap();
  // The filter sheet must be gone before the next tap, which is meant for the catalogue below it.
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await getPlanTile(page, 'Pośladki 14 dni').dblclick();
  await getButton(page, 'Rozpocznij ten plan').tap();
  await getButton(page, 'Rozpoczynamy').tap();
  await getButton(page, 'Zobacz nagrodę').tap();
  await expect(page).toHaveURL(/\/rewards\//);
  await page.goBack();
  await expect(page).toHaveURL('/program/active/2');
  await expect(getButton(page, /^Rozpocznij trening · Dzień 1/)).toBeVisible();
  // The double tap opened the plan only once, so Back leads to the catalogue.
  await page.goBack();
  await expect(getPlanTile(page, 'Pośladki 14 dni', 'W trakcie')).toBeVisible();
});

test('the Back button of the browser closes an open sheet before it leaves the screen', async ({ page, account }) => {
  await account.setPlanHistory(...createPlansInProgress(2));
  await page.goto('/plans');
  await getPlanTile(page, 'Pośladki 14 dni').tap();
  await getButton(page, /^Więcej/)
    .first()
    .tap();
  // Back may only be pressed once the sheet is open. Otherwise it would leave the plan screen at
  // once, and the URL check below would fail.
  await page.getByRole('dialog').waitFor();
  await page.goBack();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(page).toHaveURL('/program/active/2');
  await page.goBack();
  await expect(page).toHaveURL('/plans');
});

test('the Back button of the browser leads from a plan that was just started to the catalogue', async ({
  page,
  account,
}) => {
  await account.setPlanHistory();
  await page.goto('/plans');
  await getPlanTile(page, 'Pierwsze kroki').tap();
  await getButton(page, 'Rozpocznij ten plan').tap();
  await page.getByRole('dialog', { name: 'Plan "Pierwsze kroki" jest Twój' }).waitFor();
  // The first Back only closes the dialog and shows the started plan. The second one leaves for
  // the catalogue, without passing through the description from which the plan was started.
  await page.goBack();
  await expect(getButton(page, 'Rozpocznij trening · Dzień 1')).toBeVisible();
  await page.goBack();
  await expect(getPlanTile(page, 'Pierwsze kroki', 'W trakcie')).toBeVisible();
});

test('the Back button of the browser also leads to the catalogue if the plan was started from one of its days', async ({
  page,
  account,
}) => {
  await account.setPlanHistory();
  await page.goto('/plans');
  await getPlanTile(page, 'Pierwsze kroki').tap();
  await getButton(page, /^Dzień 1 · 12 min/).tap();
  await expect(page).toHaveURL(/training\/detail/);
  // The plan screen opened earlier can still be in the page with a button of the same name.
  // Playwright rejects a tap on two matches, so `last` picks the one that comes later in the
  // document.
  await getButton(page, 'Rozpocznij ten plan').last().tap();
  await getButton(page, 'Rozpoczynamy').tap();
  await page.getByRole('dialog', { name: 'Plan "Pierwsze kroki" jest Twój' }).waitFor();
  await getButton(page, 'Rozpoczynamy').tap();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await page.goBack();
  await expect(getButton(page, 'Rozpocznij trening · Dzień 1')).toBeVisible();
  await page.goBack();
  await expect(getPlanTile(page, 'Pierwsze kroki', 'W trakcie')).toBeVisible();
});

test('with five plans in progress, the user must leave one to start another', async ({ page, account }) => {
  // Six plans are seeded, but the app must count five. Plan 7 is the one that does not count, as
  // plans 1 to 5 alone also give five in a test below.
  await account.setPlanHistory(...createPlansInProgress(1, 2, 3, 4, 5, 7));
  await page.goto('/plans');
  await getPlanTile(page, 'Spokojny wieczór').tap();
  await expect(page.getByText('Masz 5 planów w trakcie, to najwięcej naraz.')).toBeVisible();
  await getButton(page, 'Rozpocznij ten plan').tap();
  await expect(getHeading(page, 'Masz już 5 planów w trakcie')).toBeVisible();
  // Requests for the list of plans that are still running must end first. Otherwise
  // `plansResponse` could resolve with an old answer instead of the one that follows the tap.
  await page.waitForLoadState('networkidle');
  // Holding the start request keeps the app in the short state in which one plan has been left and
  // the new one has not started yet.
  const releaseStartRequest = await holdRequests(page, '**/rpc/activate_program');
  const plansResponse = page.waitForResponse(/v_active_programs/);
  await getButton(page, 'Zrezygnuj z planu Mocny brzuch').tap();
  await plansResponse;
  // The refreshed list now has only four counted plans, but the sheet must keep its heading until
  // the new plan has started.
  await expect(getHeading(page, 'Masz już 5 planów w trakcie')).toBeVisible();
  releaseStartRequest();
  await getButton(page, 'Rozpoczynamy').tap();
  await expect(page).toHaveURL('/program/active/6');
  await getButton(page, 'Wróć').tap();
  await expect(getPlanTile(page, 'Spokojny wieczór', 'W trakcie')).toBeVisible();
  await expect(getPlanTile(page, 'Mocny brzuch', 'W trakcie')).toHaveCount(0);
});

test('with six plans, one of them an ended challenge, the user must leave two to start another', async ({
  page,
  account,
}) => {
  // Unlike plan 7 above, plan 8 counts, so the user begins with six. Leaving one gives five, which
  // is still the limit. Only the second departure, down to four, lets the new plan start, and it
  // does so without another tap on the start button.
  await account.setPlanHistory(...createPlansInProgress(1, 2, 3, 4, 5, 8));
  await page.goto('/program/6');
  await getButton(page, 'Rozpocznij ten plan').tap();
  await expect(getHeading(page, 'Masz już 6 planów w trakcie')).toBeVisible();
  await getButton(page, 'Zrezygnuj z planu Mocny brzuch').tap();
  await expect(getHeading(page, 'Masz już 5 planów w trakcie')).toBeVisible();
  await getButton(page, 'Zrezygnuj z planu Wyzwanie jesienne').tap();
  await expect(getHeading(page, 'Plan "Spokojny wieczór" jest Twój')).toBeVisible();
});

test('the user does not have to leave a plan if they have already left one on another phone', async ({
  page,
  account,
}) => {
  await account.setPlanHistory(...createPlansInProgress(1, 2, 3, 4, 5));
  await page.goto('/program/6');
  // The page must have loaded the five plans before one is left elsewhere. If it loaded them
  // later, it would see four from the beginning, and the test would not cover outdated data.
  await expect(page.getByText('Masz 5 planów w trakcie, to najwięcej naraz.')).toBeVisible();
  const activePlanRuns: { id: number; program_id: number }[] = await account.readRows('v_active_programs');
  // The call goes around the page, so the page still believes that there are five plans. It needs
  // the id of the run, not of the plan, which is why the run of plan 4 is looked up first.
  await account.rpc('deactivate_program', {
    p_active_program_id: activePlanRuns.find((run) => run.program_id === 4)?.id,
  });
  // The first tap makes the app notice the change: it shows the new count instead of the sheet.
  // The second tap then starts the plan.
  await getButton(page, 'Rozpocznij ten plan').tap();
  await expect(page.getByText(/^Masz\sjuż\s4\splany\sw\strakcie\.\sPięć/)).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await getButton(page, 'Rozpocznij ten plan').tap();
  await expect(getHeading(page, 'Plan "Spokojny wieczór" jest Twój')).toBeVisible();
});

test('the user can open another plan while the request to leave a plan is running', async ({ page, account }) => {
  await account.setPlanHistory(...createPlansInProgress(1, 2));
  await page.goto('/plans');
  await getPlanTile(page, 'Pierwsze kroki').tap();
  // The request stays unanswered while the user goes back and opens another plan, so its answer
  // arrives when a different screen is open.
  const releaseLeaveRequest = await holdRequests(page, '**/rpc/deactivate_program');
  await getButton(page, /^Zrezygnuj z planu/).tap();
  await getButton(page, 'Tak, rezygnuję').tap();
  await page.goBack();
  await getPlanTile(page, 'Pośladki 14 dni').tap();
  await expect(page).toHaveURL('/program/active/2');

  // The wait is registered before the release, because the response could otherwise arrive before
  // anyone listens for it.
  const plansResponse = page.waitForResponse(/v_active_programs/);
  releaseLeaveRequest();
  await plansResponse;
  // The late answer must not navigate away from the plan that the user has opened in the meantime.
  await expect(page).toHaveURL('/program/active/2');
  await getButton(page, 'Wróć').tap();
  await expect(getPlanTile(page, 'Pośladki 14 dni', 'W trakcie')).toBeVisible();
  await expect(getPlanTile(page, 'Pierwsze kroki', 'W trakcie')).toHaveCount(0);
});

test('a completed plan shows a celebration and can be started again', async ({ page, account }) => {
  // The two entries in `done` are the two trainings that the heading "2 treningi ✓" counts.
  // `finished` gives the tile the status "Ukończony", by which it is found below.
  await account.setPlanHistory({
    plan: 6,
    started: 3,
    done: [
      [601, 2],
      [602, 1],
    ],
    finished: true,
  });
  await page.goto('/plans');
  await getButton(page, 'Rodzaj').tap();
  await getButton(page, /^Rozciąganie\. 2 plany/).tap();
  await getPlanTile(page, 'Spokojny wieczór', 'Ukończony').tap();
  await expect(getHeading(page, 'Plan ukończony!')).toBeVisible();
  await expect(getHeading(page, '2 treningi ✓')).toBeVisible();
  await getButton(page, /^Rozpocznij ten plan jeszcze raz/).tap();
  await expect(page.getByText('Zrobione treningi zostaną w Twojej historii.')).toBeVisible();
  await getButton(page, 'Tak, rozpoczynam od nowa').tap();
  await expect(getHeading(page, 'Rozpoczynamy, Ania!')).toBeVisible();
});

/** Opens a plan and completes its last training. */
async function finishPlan(page: Page, account: Account) {
  await account.setPlanHistory(ALMOST_FINISHED_RUN);
  await page.goto('/program/active/2');
  await getButton(page, /^Rozpocznij trening · Dzień/).tap();
  await startTraining(page);
  // The training is not played to its end. The test leaves it with Escape and marks it as
  // completed with the button.
  await page.keyboard.press('Escape');
  await getButton(page, 'Zaznacz jako ukończony').tap();
  // The reward sheet is still open when this function returns, so callers must close it before
  // they use the screen below.
  await expect(getHeading(page, 'Masz nową nagrodę')).toBeVisible();
}

test('the last training of a plan leads to a reward, a celebration and the choice of the next plan', async ({
  page,
  account,
}) => {
  await finishPlan(page, account);
  await getButton(page, 'Zamknij').last().tap();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(getHeading(page, '6 treningów ✓')).toBeVisible();
  await getButton(page, 'Wybierz kolejny plan').tap();
  await expect(getHeading(page, 'Plany')).toBeVisible();
});

test('the back button of the device leads from a plan that was just completed to the Today tab', async ({
  page,
  account,
}) => {
  // A route affects only requests that are sent after it is registered, so this must come before
  // `finishPlan`.
  await page.route('**/rpc/my_unseen_awards', (route) => route.fulfill({ json: [] })); // a badge would change the URL
  await finishPlan(page, account);
  await getButton(page, 'Zamknij').last().tap();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  // Escape takes the place of the device's back button here.
  await page.keyboard.press('Escape');
  await expect(page).toHaveURL('/');
});

test('a plan that is started again right after its completion shows the welcome text', async ({ page, account }) => {
  await finishPlan(page, account);
  await getButton(page, 'Zamknij').last().tap();
  await getButton(page, /^Rozpocznij ten plan jeszcze raz/).tap();
  await getButton(page, 'Tak, rozpoczynam od nowa').tap();
  await expect(getHeading(page, 'Rozpoczynamy, Ania!')).toBeVisible();
});

test('without a network, a plan can be opened, and the attempt to start it shows an error message', async ({
  page,
  account,
  context,
}) => {
  await account.setPlanHistory();
  // The code of the other screens loads after the first screen.
  const laterScreensResponse = page.waitForResponse('**/laterScreens*');
  await page.goto('/plans');
  await expect(getPlanTile(page, 'Pierwsze kroki')).toBeVisible();
  // `waitForResponse` resolves before the body has arrived. `finished` waits for the whole file,
  // so that going offline does not cut off the code that the next screen needs.
  await (await laterScreensResponse).finished();
  await context.setOffline(true);
  await getPlanTile(page, 'Pierwsze kroki').tap();
  await getButton(page, 'Rozpocznij ten plan').tap();
  await expect(page.getByText('Nie udało się rozpocząć planu. Spróbuj ponownie.').first()).toBeVisible();
  await context.setOffline(false);
  // The same button must work again after the failure, without reloading the page.
  await getButton(page, 'Rozpocznij ten plan').tap();
  await expect(getButton(page, 'Rozpoczynamy')).toBeVisible();
});

test('the URLs for progress and completion lead to the description of a plan that the user has not started', async ({
  page,
  account,
}) => {
  await account.setPlanHistory();
  for (const progressOrCompletionUrl of ['/program/complete/1', '/program/active/1']) {
    await page.goto(progressOrCompletionUrl);
    await expect(page).toHaveURL('/program/1');
    await expect(getButton(page, 'Rozpocznij ten plan')).toBeVisible();
  }
});

test('the URL of a plan that does not exist offers a way to the catalogue', async ({ page, account }) => {
  await account.setPlanHistory();
  await page.goto('/program/abc');
  await getButton(page, 'Zobacz wszystkie plany').tap();
  await expect(getHeading(page, 'Plany')).toBeVisible();
});

test('loads more plans while the user scrolls through a long catalogue', async ({ page, account }) => {
  await account.setPlanHistory();
  // A real row serves as the template, so the simulated plans have all the fields that the app
  // reads. Only `id` and `title` differ, from "Plan 1" to "Plan 60".
  const [samplePlan] = await account.readRows('v_program_detail');
  const longCatalogue = Array.from({ length: 60 }, (_, index) => ({
    ...samplePlan,
    id: index + 1,
    title: `Plan ${index + 1}`,
  }));
  // Answers each request with the part of the catalogue it asks for. With an offset of 20 and a
  // limit of 20, `slice(20, 40)` returns "Plan 21" to "Plan 40". An offset of 60 or more returns
  // an empty list, and a missing limit counts as 0.
  await page.route('**/rest/v1/v_program_detail*', async (route) => {
    const { searchParams } = new URL(route.request().url());
    const [offset, limit] = [Number(searchParams.get('offset')), Number(searchParams.get('limit'))];
    await route.fulfill({ json: longCatalogue.slice(offset, offset + limit) });
  });
  await page.goto('/plans');
  await expect(page.getByText('60 planów')).toBeVisible();
  // The wheel scrolls whatever is under the pointer, so the pointer must be over the list first.
  await page.mouse.move(180, 500);
  // Each round scrolls further and checks the count for only 100 ms. A failed check starts the
  // next round without a pause, until all 60 tiles are in the page.
  await expect(async () => {
    await page.mouse.wheel(0, 2000);
    await expect(getPlanTile(page, 'Plan \\d+')).toHaveCount(60, { timeout: 100 });
  }).toPass({ intervals: [0] });
});
