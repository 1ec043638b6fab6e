import type { Response } from '@playwright/test';
import { addLiveDay, asOperator } from './liveDay';
import { Account, expect, holdBack, type Page, readCode, setDevice, startTraining, test, turnTo } from './support';

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
const heading = (page: Page, name: string | RegExp) => page.getByRole('heading', { name });

const question = (page: Page) => heading(page, 'Nie przegap treningu');
const offer = (page: Page) => heading(page, 'Włączyć przypomnienia o treningu?');
const hourSheet = (page: Page) => heading(page, 'O której Ci przypominać?');

/** Eight in the morning, so many days from today. */
const morning = (days = 0) => {
  const time = new Date();
  time.setDate(time.getDate() + days);
  time.setHours(8, 0, 0, 0);
  return time;
};

const dayAndHour = (time: Date) => `${time.toLocaleDateString('sv')} ${time.toTimeString().slice(0, 5)}`;

/** That hour on the days so many days from today. */
const at = (hour: string, ...days: number[]) => days.map((day) => `${dayAndHour(morning(day)).slice(0, 10)} ${hour}`);

/** When the phone will remind her of a training. */
const reminders = (page: Page, family = 'training-reminder:') =>
  page
    .evaluate(() => JSON.parse(localStorage.getItem('scheduled-notifications') ?? '[]'))
    .then((list: { identifier: string; at: number }[]) =>
      list.filter(({ identifier }) => identifier.startsWith(family)).map((one) => dayAndHour(new Date(one.at))),
    );

const reminds = (page: Page, times: string[]) => expect.poll(() => reminders(page)).toEqual(times);

/** From the catalogue. She is asked only where the phone knows her variant by the time the plan has opened. */
async function openPlan(page: Page, title: string) {
  const isVariant = async (reply: Response) =>
    reply.url().includes('/user_experiments') && /"variant"/.test(await reply.text().catch(() => ''));
  const known = page.waitForResponse(isVariant);
  await page.goto('/plans');
  await known;
  await button(page, new RegExp(`^${title}\\. Prowadzi`)).tap();
}

/** From the screen of her plan. */
async function train(page: Page) {
  await button(page, /^Rozpocznij trening/).tap();
  await startTraining(page);
  await page.keyboard.press('Escape');
  await button(page, 'Zaznacz jako ukończony').tap();
  await expect(heading(page, 'Brawo, Ania!')).toBeVisible();
}

async function chooseHour(page: Page, hour: string, minutes: string) {
  await expect(hourSheet(page)).toBeVisible();
  await page.getByRole('radiogroup', { name: 'Godzina' }).getByText(hour, { exact: true }).tap();
  await page.getByRole('radiogroup', { name: 'Minuty' }).getByText(minutes, { exact: true }).tap();
  await expect(page.getByRole('radio', { name: hour, exact: true, checked: true })).toBeVisible();
  await expect(page.getByRole('radio', { name: minutes, exact: true, checked: true })).toBeVisible();
  await button(page, 'Gotowe').tap();
  await expect(hourSheet(page)).toBeHidden();
}

test.use({ asksAboutReminders: true });
test.beforeEach(async ({ page }) => {
  await page.clock.install({ time: morning() });
  await page.addInitScript(() => {
    const areTwoOpen = () =>
      [...document.querySelectorAll('[role=dialog]')].filter((sheet) =>
        sheet.checkVisibility({ opacityProperty: true }),
      ).length > 1;
    setInterval(() => areTwoOpen() && sessionStorage.setItem('two sheets', location.pathname), 50);
  });
});

/** Whatever asks or offers, one sheet at a time stands over the screen. */
test.afterEach(async ({ page }) => {
  expect(await page.evaluate(() => sessionStorage.getItem('two sheets'))).toBeNull();
});

test('she allows notifications, chooses her hour, and is reminded on the days of her plan until she has trained', async ({
  page,
  her,
}) => {
  await openPlan(page, 'Pierwsze kroki');
  await expect(question(page)).toBeVisible();
  await button(page, 'Włącz powiadomienia').tap();
  await chooseHour(page, '19', '30');
  expect(await reminders(page)).toEqual([]);

  await button(page, 'Rozpocznij ten plan').tap();
  await button(page, 'Rozpoczynamy').tap();
  await reminds(page, at('19:30', 0, 2, 4, 6));
  await train(page);
  await reminds(page, at('19:30', 2, 4, 6));
  await expect(offer(page)).toBeHidden();

  const [row] = await her.read('user_experiments');
  expect(row).toMatchObject({ soft_ask_result: 'enable', outcome: 'granted', os_result: 'granted', reask_count: 0 });
  expect(row.converted_at && row.seen_at && row.shown_at).toBeTruthy();
});

/** She leaves the application for a moment; `device` is what she changes in the phone's settings meanwhile. */
async function comesBack(page: Page, device: Record<string, unknown> = {}) {
  await turnTo(page, 'hidden');
  await setDevice(page, device);
  await turnTo(page, 'visible');
}

async function switchOn(page: Page) {
  await page.goto('/profile/reminders');
  await page.getByRole('switch', { name: 'Przypominaj o treningu' }).tap();
  await button(page, 'Gotowe').tap();
  await expect(hourSheet(page)).toBeHidden();
}

test('whoever says "not now" is asked once more after a week, and never again', async ({ page, her }) => {
  await openPlan(page, 'Pierwsze kroki');
  await button(page, 'Nie teraz').tap();
  await expect(question(page)).toBeHidden();
  await expect.poll(async () => (await her.read('user_experiments'))[0]?.outcome).toBe('dismissed');

  const opensPlanAfter = async (days: number) => {
    await page.clock.setSystemTime(morning(days));
    await openPlan(page, 'Pośladki 14 dni');
    await expect(heading(page, 'Pośladki 14 dni')).toBeVisible();
  };
  const isLeftInPeace = async () => {
    await page.waitForTimeout(3500);
    await expect(question(page)).toBeHidden();
  };
  await opensPlanAfter(6);
  await isLeftInPeace();
  await opensPlanAfter(8);
  await button(page, 'Nie teraz').tap();
  await expect(question(page)).toBeHidden();
  await expect.poll(async () => (await her.read('user_experiments'))[0]?.reask_count).toBe(1);
  await opensPlanAfter(30);
  await isLeftInPeace();
});

test('a phone that refuses is told so, and can be opened in its settings', async ({ page, her }) => {
  await her.hasHistory({ plan: 1, started: 0 });
  await setDevice(page, { notifications: 'refuse' });
  await openPlan(page, 'Pośladki 14 dni');
  await button(page, 'Włącz powiadomienia').tap();
  await expect(
    page.getByText('Aby otrzymywać przypomnienia, włącz powiadomienia w ustawieniach telefonu.').first(),
  ).toBeVisible();
  await expect(question(page)).toBeVisible();

  await setDevice(page, { notifications: 'blocked' });
  await button(page, 'Włącz powiadomienia').tap();
  await expect(heading(page, 'Powiadomienia są wyłączone')).toBeVisible();
  await comesBack(page);
  await expect(heading(page, 'Powiadomienia są wyłączone')).toBeVisible();
  await button(page, 'Otwórz ustawienia').tap();
  await comesBack(page, { notifications: 'granted' });
  await chooseHour(page, '17', '15');
  await reminds(page, at('17:15', 0, 2, 4, 6));
});

test('reminders end when the phone allows none, and return with its permission', async ({ page, her }) => {
  await her.hasHistory({ plan: 1, started: 0 });
  await switchOn(page);
  await reminds(page, at('18:00', 0, 2, 4, 6));
  await comesBack(page, { notifications: 'blocked' });
  await reminds(page, []);
  await expect(page.getByRole('switch', { name: 'Przypominaj o treningu' })).not.toBeChecked();
  await comesBack(page, { notifications: 'granted' });
  await reminds(page, at('18:00', 0, 2, 4, 6));
});

const isOfVariant = (her: Account, variant: string) =>
  asOperator('/rest/v1/user_experiments', {
    user_id: her.session.user.id,
    experiment: 'push_permission_timing',
    variant,
  });

/** The questions and offers that stand over the screen. */
const sheets = (page: Page) => page.getByRole('dialog').filter({ visible: true });

async function startsOver(page: Page) {
  await button(page, /^Rozpocznij plan od nowa/).tap();
  await button(page, 'Tak, rozpoczynam od nowa').tap();
  await expect(heading(page, 'Rozpoczynamy, Ania!')).toBeAttached();
}

test('a plan started over offers her a reminder, after the question; whoever declines is left in peace', async ({
  page,
  her,
}) => {
  await her.hasHistory({ plan: 1, started: 0 });
  await openPlan(page, 'Pierwsze kroki');
  await startsOver(page);
  await expect(question(page)).toBeVisible();
  await expect(sheets(page)).toHaveCount(1);
  await button(page, 'Nie teraz').tap();
  await expect(offer(page)).toBeVisible();
  await button(page, 'Zamknij').tap();
  await expect(offer(page)).toBeHidden();
  await train(page);
  await page.waitForTimeout(2000);
  await expect(sheets(page)).toHaveCount(0);
  expect(await reminders(page)).toEqual([]);
});

test('a phone that allows notifications already offers the reminder alone', async ({ page, her }) => {
  await her.hasHistory({ plan: 1, started: 0 });
  await setDevice(page, { notifications: 'granted' });
  await page.goto('/program/active/1');
  await startsOver(page);
  await button(page, 'Włącz przypomnienia').tap();
  await chooseHour(page, '7', '15');
  await reminds(page, at('07:15', 2, 4, 6));
});

test('after her training she is offered a reminder also when she has just put the question off', async ({
  page,
  her,
}) => {
  await her.hasHistory({ plan: 1, started: 0 });
  await openPlan(page, 'Pierwsze kroki');
  await button(page, 'Nie teraz').tap();
  await train(page);
  await expect(offer(page)).toBeVisible();
});

test('after the last training of a plan the offer comes first, then the finale', async ({ page, her }) => {
  const done = [201, 202, 203, 204, 205].map((training, index): [number, number] => [training, 12 - 2 * index]);
  await her.hasHistory({ plan: 2, started: 13, done });
  await setDevice(page, { notifications: 'granted' });
  await page.goto('/training/complete/206');
  await button(page, 'Włącz przypomnienia').tap();
  await expect(hourSheet(page)).toBeVisible();
  await expect(page).toHaveURL('/training/complete/206');
  await button(page, 'Zamknij').last().tap();
  await expect(heading(page, 'Masz nową nagrodę')).toBeVisible();
});

test('an occasion passes while the phone does not know yet when to ask her, and the next one comes', async ({
  page,
  her,
}) => {
  await isOfVariant(her, 'C');
  const tellVariant = await holdBack(page, '**/user_experiments?*');
  await page.goto('/program/1');
  await button(page, 'Rozpocznij ten plan').tap();
  await button(page, 'Rozpoczynamy').tap();
  await expect(page).toHaveURL('/program/active/1');
  await expect(button(page, /^Rozpocznij trening/)).toBeVisible();
  await page.waitForTimeout(3000);
  tellVariant();
  await page.waitForTimeout(1500);
  await expect(sheets(page)).toHaveCount(0);

  await button(page, /^Rozpocznij trening/).tap();
  await button(page, 'Włącz powiadomienia').tap();
  await button(page, 'Gotowe').tap();
  await reminds(page, at('18:00', 0, 2, 4, 6));
});

test('with the plan go its reminders', async ({ page, her }) => {
  await her.hasHistory({ plan: 1, started: 0 }, { plan: 3, started: 0 });
  await switchOn(page);
  await expect.poll(async () => (await reminders(page)).length).toBe(14);
  await page.goto('/program/active/3');
  await button(page, /^Więcej/)
    .first()
    .tap();
  await sheets(page).getByRole('button', { name: 'Zrezygnuj z planu' }).tap();
  await button(page, 'Tak, rezygnuję').tap();
  await reminds(page, at('18:00', 0, 2, 4, 6));
});

test('the next user of the phone gets her own reminders alone', async ({ page, her }) => {
  await her.hasHistory({ plan: 3, started: 0 });
  await addLiveDay(her, { startsIn: 48 * 60 });
  await switchOn(page);
  await expect.poll(async () => (await reminders(page, '')).length).toBe(15);
  const other = await Account.create();
  await other.hasHistory({ plan: 1, started: 0 });

  await page.goto('/profile');
  await button(page, 'Wyloguj się').tap();
  await button(page, 'Tak, wyloguj mnie').tap();
  await page.getByRole('textbox', { name: 'Twój adres e-mail' }).fill(other.email);
  expect(await reminders(page, '')).toEqual([]);
  await button(page, 'Dalej').tap();
  await expect(heading(page, 'Wpisz kod z maila')).toBeVisible();
  await page.getByRole('textbox', { name: 'Kod z maila, 6 cyfr' }).fill(await readCode(other.email));
  await expect(page.getByText(/Cześć, Ania/)).toBeVisible();
  await switchOn(page);
  await reminds(page, at('18:00', 0, 2, 4, 6));
  expect((await reminders(page, '')).length).toBe(4);
});

test('a tapped reminder opens its day once, after a training that she is in, and from a cold start', async ({
  page,
  her,
}) => {
  await her.hasHistory({ plan: 3, started: 0 });
  await switchOn(page);
  await expect.poll(() => reminders(page)).toContain(at('18:00', 0)[0]);

  await setDevice(page, { tapped: `training-reminder:${at('', 0)[0]?.trim()}` });
  await expect(page).toHaveURL('/training/detail/301');
  await button(page, 'Wróć').tap();
  await setDevice(page, { fontScale: 1 });
  await expect(page).toHaveURL('/profile/reminders');

  // From here on each load is a start by that tap.
  await page.goto('/');
  await expect(page).toHaveURL('/training/detail/301');
  await page.goBack();
  await expect(page.getByText(/Cześć, Ania/)).toBeVisible();
  await page.goto('/training/302');
  await expect(button(page, 'Rozpocznij trening').last()).toBeVisible();
  await page.waitForTimeout(2000);
  await expect(page).toHaveURL('/training/302');
  await page.keyboard.press('Escape');
  await expect(page).toHaveURL('/training/detail/301');
});

test('a reminder that outlived its plan leads to a day that she can start again', async ({ page, her }) => {
  await her.hasHistory({ plan: 1, started: 0 });
  await switchOn(page);
  await reminds(page, at('18:00', 0, 2, 4, 6));
  const evening = morning();
  evening.setHours(18, 5);
  await page.clock.setSystemTime(evening);
  // She has left the plan on another phone.
  await her.hasHistory();
  await setDevice(page, { tapped: `training-reminder:${at('', 0)[0]?.trim()}` });
  await page.goto('/');
  await expect(page).toHaveURL('/training/detail/101');
  await expect(button(page, 'Rozpocznij ten plan').first()).toBeVisible();
});

test('before each live she is reminded, unless she has switched that off', async ({ page, her }) => {
  await page.clock.setSystemTime(new Date());
  const { program, training } = await addLiveDay(her, { startsIn: 120 });
  await setDevice(page, { notifications: 'granted' });
  await page.goto(`/program/active/${program}`);
  const [{ starts_at: start }] = await her.read(`trainings?id=eq.${training}`);
  const before = dayAndHour(new Date(Date.parse(start) - 15 * 60_000));
  await expect.poll(() => reminders(page, `challenge:${program}:${training}`)).toEqual([before]);
  const isOn = page.getByRole('switch', { name: /^Przypomnienia o transmisjach/ });
  await isOn.tap();
  await expect.poll(() => reminders(page, 'challenge:')).toEqual([]);
  await isOn.tap();
  await expect.poll(() => reminders(page, 'challenge:')).toEqual([before]);
  await setDevice(page, { notifications: 'blocked' });
  await comesBack(page);
  await expect.poll(() => reminders(page, 'challenge:')).toEqual([]);
  await expect(page.getByRole('link', { name: 'Otwórz ustawienia' })).toBeVisible();
});
