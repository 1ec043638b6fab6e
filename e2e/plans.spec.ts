import { type Account, expect, holdBack, type Page, startTraining, test } from './support';

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });
const heading = (page: Page, name: string | RegExp) => page.getByRole('heading', { name });

/** A plan of the catalogue, which stands over screens that are still closing. */
const tile = (page: Page, title: string, more = '') => button(page, new RegExp(`^${title}\\. Prowadzi.*${more}`));

const inProgress = (...plans: number[]) => plans.map((plan) => ({ plan, started: 1 }));

test('one question leads her to a plan, which she starts, starts over and leaves', async ({ page, her }) => {
  await her.hasHistory();
  await page.goto('/plans');
  await button(page, 'Pomóż mi wybrać plan').tap();
  await button(page, /^Spokojnie, od podstaw/).tap();
  await expect(heading(page, 'Plany na spokojny start')).toBeVisible();
  await page.goBack();
  await button(page, /^Spokojnie, od podstaw/).tap();
  await tile(page, 'Pierwsze kroki').tap();

  await button(page, 'Rozpocznij ten plan').tap();
  await expect(heading(page, 'Plan "Pierwsze kroki" jest Twój')).toBeVisible();
  await button(page, 'Rozpoczynamy').tap();
  await expect(button(page, 'Rozpocznij trening · Dzień 1')).toBeVisible();

  // From the end of the screen she is taken back to its top.
  await button(page, /^Rozpocznij plan od nowa/).tap();
  await button(page, 'Tak, rozpoczynam od nowa').tap();
  await expect(heading(page, 'Rozpoczynamy, Ania!')).toBeInViewport();
  await expect(page.getByRole('dialog')).toHaveCount(0);

  // The second of two quick taps touches nothing of what the first one has opened.
  await button(page, /^Więcej/)
    .first()
    .dblclick();
  await page.getByRole('dialog').getByRole('button', { name: 'Zrezygnuj z planu' }).tap();
  await button(page, 'Tak, rezygnuję').tap();
  // The start screen of the plan has left the way back.
  await expect(heading(page, 'Plany na spokojny start')).toBeVisible();
  await expect(tile(page, 'Pierwsze kroki', '(Mata|Nagroda: [^.]*)$')).toBeVisible();
  await button(page, 'Pokaż wszystkie plany').tap();
  await expect(page).toHaveURL('/plans');
});

test('the second of two quick taps on a plan does not start it', async ({ page, her }) => {
  await her.hasHistory();
  await page.goto('/plans/question');
  await button(page, /^Spokojnie, od podstaw/).dblclick();
  const plan = tile(page, 'Pierwsze kroki');
  // Right where the next screen has its main button.
  const top = (await plan.boundingBox())?.y ?? 0;
  await plan.dblclick({ position: { x: 150, y: 755 - top } });
  await expect(button(page, 'Rozpocznij ten plan')).toBeVisible();
  await page.waitForLoadState('networkidle');
  expect(await her.read('v_active_programs')).toEqual([]);
});

test('a plan with a reward for starting shows it', async ({ page, her }) => {
  await her.hasHistory();
  await page.goto('/plans');
  await button(page, 'Rodzaj').tap();
  await button(page, /^Pośladki\. 1 plan/).tap();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await tile(page, 'Pośladki 14 dni').dblclick();
  await button(page, 'Rozpocznij ten plan').tap();
  await button(page, 'Rozpoczynamy').tap();
  await button(page, 'Zobacz nagrodę').tap();
  await expect(page).toHaveURL(/\/rewards\//);
  await page.goBack();
  await expect(page).toHaveURL('/program/active/2');
  await expect(button(page, /^Rozpocznij trening · Dzień 1/)).toBeVisible();
  // A double tap has opened the plan once.
  await page.goBack();
  await expect(tile(page, 'Pośladki 14 dni', 'W trakcie')).toBeVisible();
});

test("the browser's Back closes an open sheet before it leaves the screen", async ({ page, her }) => {
  await her.hasHistory(...inProgress(2));
  await page.goto('/plans');
  await tile(page, 'Pośladki 14 dni').tap();
  await button(page, /^Więcej/)
    .first()
    .tap();
  await page.getByRole('dialog').waitFor();
  await page.goBack();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(page).toHaveURL('/program/active/2');
  await page.goBack();
  await expect(page).toHaveURL('/plans');
});

test("the browser's Back leads over a plan that she has just started to the catalogue", async ({ page, her }) => {
  await her.hasHistory();
  await page.goto('/plans');
  await tile(page, 'Pierwsze kroki').tap();
  await button(page, 'Rozpocznij ten plan').tap();
  await page.getByRole('dialog', { name: 'Plan "Pierwsze kroki" jest Twój' }).waitFor();
  await page.goBack();
  await expect(button(page, 'Rozpocznij trening · Dzień 1')).toBeVisible();
  await page.goBack();
  await expect(tile(page, 'Pierwsze kroki', 'W trakcie')).toBeVisible();
});

test("the browser's Back leads to the catalogue too when she has started the plan from one of its days", async ({
  page,
  her,
}) => {
  await her.hasHistory();
  await page.goto('/plans');
  await tile(page, 'Pierwsze kroki').tap();
  await button(page, /^Dzień 1 · 12 min/).tap();
  await expect(page).toHaveURL(/training\/detail/);
  await button(page, 'Rozpocznij ten plan').last().tap();
  await button(page, 'Rozpoczynamy').tap();
  await page.getByRole('dialog', { name: 'Plan "Pierwsze kroki" jest Twój' }).waitFor();
  await button(page, 'Rozpoczynamy').tap();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await page.goBack();
  await expect(button(page, 'Rozpocznij trening · Dzień 1')).toBeVisible();
  await page.goBack();
  await expect(tile(page, 'Pierwsze kroki', 'W trakcie')).toBeVisible();
});

test('with five plans she leaves one to start another', async ({ page, her }) => {
  await her.hasHistory(...inProgress(1, 2, 3, 4, 5, 7));
  await page.goto('/plans');
  await tile(page, 'Spokojny wieczór').tap();
  await expect(page.getByText('Masz 5 planów w trakcie, to najwięcej naraz.')).toBeVisible();
  await button(page, 'Rozpocznij ten plan').tap();
  await expect(heading(page, 'Masz już 5 planów w trakcie')).toBeVisible();
  await page.waitForLoadState('networkidle');
  const begin = await holdBack(page, '**/rpc/activate_program');
  const plansRead = page.waitForResponse(/v_active_programs/);
  await button(page, 'Zrezygnuj z planu Mocny brzuch').tap();
  await plansRead;
  await expect(heading(page, 'Masz już 5 planów w trakcie')).toBeVisible();
  begin();
  await button(page, 'Rozpoczynamy').tap();
  await expect(page).toHaveURL('/program/active/6');
  await button(page, 'Wróć').tap();
  await expect(tile(page, 'Spokojny wieczór', 'W trakcie')).toBeVisible();
  await expect(tile(page, 'Mocny brzuch', 'W trakcie')).toHaveCount(0);
});

test('above the limit, after a challenge has ended, she leaves two plans for a new one', async ({ page, her }) => {
  await her.hasHistory(...inProgress(1, 2, 3, 4, 5, 8));
  await page.goto('/program/6');
  await button(page, 'Rozpocznij ten plan').tap();
  await expect(heading(page, 'Masz już 6 planów w trakcie')).toBeVisible();
  await button(page, 'Zrezygnuj z planu Mocny brzuch').tap();
  await expect(heading(page, 'Masz już 5 planów w trakcie')).toBeVisible();
  await button(page, 'Zrezygnuj z planu Wyzwanie jesienne').tap();
  await expect(heading(page, 'Plan "Spokojny wieczór" jest Twój')).toBeVisible();
});

test('room that she has made on another phone saves her from leaving one more plan', async ({ page, her }) => {
  await her.hasHistory(...inProgress(1, 2, 3, 4, 5));
  await page.goto('/program/6');
  await expect(page.getByText('Masz 5 planów w trakcie, to najwięcej naraz.')).toBeVisible();
  const runs: { id: number; program_id: number }[] = await her.read('v_active_programs');
  await her.rpc('deactivate_program', { p_active_program_id: runs.find((run) => run.program_id === 4)?.id });
  await button(page, 'Rozpocznij ten plan').tap();
  await expect(page.getByText(/^Masz\sjuż\s4\splany\sw\strakcie\.\sPięć/)).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await button(page, 'Rozpocznij ten plan').tap();
  await expect(heading(page, 'Plan "Spokojny wieczór" jest Twój')).toBeVisible();
});

test('a plan whose leaving takes long lets her go on meanwhile', async ({ page, her }) => {
  await her.hasHistory(...inProgress(1, 2));
  await page.goto('/plans');
  await tile(page, 'Pierwsze kroki').tap();
  const answer = await holdBack(page, '**/rpc/deactivate_program');
  await button(page, /^Zrezygnuj z planu/).tap();
  await button(page, 'Tak, rezygnuję').tap();
  await page.goBack();
  await tile(page, 'Pośladki 14 dni').tap();
  await expect(page).toHaveURL('/program/active/2');

  const plansRead = page.waitForResponse(/v_active_programs/);
  answer();
  await plansRead;
  await expect(page).toHaveURL('/program/active/2');
  await button(page, 'Wróć').tap();
  await expect(tile(page, 'Pośladki 14 dni', 'W trakcie')).toBeVisible();
  await expect(tile(page, 'Pierwsze kroki', 'W trakcie')).toHaveCount(0);
});

test('a finished plan celebrates and can be done again', async ({ page, her }) => {
  await her.hasHistory({
    plan: 6,
    started: 3,
    done: [
      [601, 2],
      [602, 1],
    ],
    finished: true,
  });
  await page.goto('/plans');
  await button(page, 'Rodzaj').tap();
  await button(page, /^Rozciąganie\. 2 plany/).tap();
  await tile(page, 'Spokojny wieczór', 'Ukończony').tap();
  await expect(heading(page, 'Plan ukończony!')).toBeVisible();
  await expect(heading(page, '2 treningi ✓')).toBeVisible();
  await button(page, /^Rozpocznij ten plan jeszcze raz/).tap();
  await expect(page.getByText('Zrobione treningi zostaną w Twojej historii.')).toBeVisible();
  await button(page, 'Tak, rozpoczynam od nowa').tap();
  await expect(heading(page, 'Rozpoczynamy, Ania!')).toBeVisible();
});

/** From the plan's own screen. */
async function finishPlan(page: Page, her: Account) {
  const done = [201, 202, 203, 204, 205].map((training, index): [number, number] => [training, 12 - 2 * index]);
  await her.hasHistory({ plan: 2, started: 13, done });
  await page.goto('/program/active/2');
  await button(page, /^Rozpocznij trening · Dzień/).tap();
  await startTraining(page);
  await page.keyboard.press('Escape');
  await button(page, 'Zaznacz jako ukończony').tap();
  await expect(heading(page, 'Masz nową nagrodę')).toBeVisible();
}

test('the last training of a plan leads to its finale, her reward and the next plan', async ({ page, her }) => {
  await finishPlan(page, her);
  await button(page, 'Zamknij').last().tap();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(heading(page, '6 treningów ✓')).toBeVisible();
  await button(page, 'Wybierz kolejny plan').tap();
  await expect(heading(page, 'Plany')).toBeVisible();
});

test('a plan that she begins again from its finale welcomes her', async ({ page, her }) => {
  await finishPlan(page, her);
  await button(page, 'Zamknij').last().tap();
  await button(page, /^Rozpocznij ten plan jeszcze raz/).tap();
  await button(page, 'Tak, rozpoczynam od nowa').tap();
  await expect(heading(page, 'Rozpoczynamy, Ania!')).toBeVisible();
});

test('without a network a plan opens, and its start fails at once and says so', async ({ page, her, context }) => {
  await her.hasHistory();
  const nextScreens = page.waitForResponse('**/laterScreens*'); // their code comes after the first one
  await page.goto('/plans');
  await expect(tile(page, 'Pierwsze kroki')).toBeVisible();
  await (await nextScreens).finished();
  await context.setOffline(true);
  await tile(page, 'Pierwsze kroki').tap();
  await button(page, 'Rozpocznij ten plan').tap();
  await expect(page.getByText('Nie udało się rozpocząć planu. Spróbuj ponownie.').first()).toBeVisible();
  await context.setOffline(false);
  await button(page, 'Rozpocznij ten plan').tap();
  await expect(button(page, 'Rozpoczynamy')).toBeVisible();
});

test('a finale or progress that she does not have gives way to the start of the plan', async ({ page, her }) => {
  await her.hasHistory();
  for (const address of ['/program/complete/1', '/program/active/1']) {
    await page.goto(address);
    await expect(page).toHaveURL('/program/1');
    await expect(button(page, 'Rozpocznij ten plan')).toBeVisible();
  }
});

test('a plan that is gone leads back to the others', async ({ page, her }) => {
  await her.hasHistory();
  await page.goto('/program/abc');
  await button(page, 'Zobacz wszystkie plany').tap();
  await expect(heading(page, 'Plany')).toBeVisible();
});

test('a long catalogue goes on as long as she scrolls', async ({ page, her }) => {
  await her.hasHistory();
  const [plan] = await her.read('v_program_detail');
  const plans = Array.from({ length: 60 }, (_, id) => ({ ...plan, id: id + 1, title: `Plan ${id + 1}` }));
  await page.route('**/rest/v1/v_program_detail*', async (route) => {
    const { searchParams } = new URL(route.request().url());
    const [from, count] = [Number(searchParams.get('offset')), Number(searchParams.get('limit'))];
    await route.fulfill({ json: plans.slice(from, from + count) });
  });
  await page.goto('/plans');
  await expect(page.getByText('60 planów')).toBeVisible();
  await page.mouse.move(180, 500);
  await expect(async () => {
    await page.mouse.wheel(0, 2000);
    await expect(tile(page, 'Plan \\d+')).toHaveCount(60, { timeout: 100 });
  }).toPass({ intervals: [0] });
});
