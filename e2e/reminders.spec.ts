import type { Response } from '@playwright/test';
import { createLiveTraining, postWithServiceKey } from './liveTraining';
import {
  Account,
  expect,
  holdRequests,
  type Page,
  readSignInCode,
  setDevice,
  setPageVisibility,
  startTraining,
  test,
} from './support';

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
const heading = (page: Page, name: string | RegExp) => page.getByRole('heading', { name });

const permissionQuestion = (page: Page) => heading(page, 'Nie przegap treningu');
const reminderOffer = (page: Page) => heading(page, 'Włączyć przypomnienia o treningu?');
const timeSheet = (page: Page) => heading(page, 'O której Ci przypominać?');

/** Returns 8:00 on a day, which is given as the number of days from today. */
const getMorning = (daysFromToday = 0) => {
  const time = new Date();
  time.setDate(time.getDate() + daysFromToday);
  time.setHours(8, 0, 0, 0);
  return time;
};

const formatDayAndTime = (time: Date) => `${time.toLocaleDateString('sv')} ${time.toTimeString().slice(0, 5)}`;

/** Returns the same time of day on several days, for example `2027-03-29 18:00`. */
const getTimesOnDays = (time: string, ...daysFromToday: number[]) =>
  daysFromToday.map((day) => `${formatDayAndTime(getMorning(day)).slice(0, 10)} ${time}`);

/** Returns the times of the scheduled notifications whose ID begins with `idPrefix`. */
const readReminderTimes = (page: Page, idPrefix = 'training-reminder:') =>
  page
    .evaluate(() => JSON.parse(localStorage.getItem('scheduled-notifications') ?? '[]'))
    .then((notifications: { identifier: string; at: number }[]) =>
      notifications
        .filter(({ identifier }) => identifier.startsWith(idPrefix))
        .map((notification) => formatDayAndTime(new Date(notification.at))),
    );

const expectReminders = (page: Page, times: string[]) => expect.poll(() => readReminderTimes(page)).toEqual(times);

/**
 * Opens a plan from the catalogue, after the app has loaded the user's variant of the experiment. Without the variant,
 * the app would not ask about notifications.
 */
async function openPlanFromCatalogue(page: Page, title: string) {
  const hasVariant = async (response: Response) =>
    response.url().includes('/user_experiments') && /"variant"/.test(await response.text().catch(() => ''));
  const variantResponse = page.waitForResponse(hasVariant);
  await page.goto('/plans');
  await variantResponse;
  await button(page, new RegExp(`^${title}\\. Prowadzi`)).tap();
}

/** Starts the next training from the screen of the plan, and completes it. */
async function completeTraining(page: Page) {
  await button(page, /^Rozpocznij trening/).tap();
  await startTraining(page);
  await page.keyboard.press('Escape');
  await button(page, 'Zaznacz jako ukończony').tap();
  await expect(heading(page, 'Brawo, Ania!')).toBeVisible();
}

async function chooseReminderTime(page: Page, hour: string, minutes: string) {
  await expect(timeSheet(page)).toBeVisible();
  await page.getByRole('radiogroup', { name: 'Godzina' }).getByText(hour, { exact: true }).tap();
  await page.getByRole('radiogroup', { name: 'Minuty' }).getByText(minutes, { exact: true }).tap();
  await expect(page.getByRole('radio', { name: hour, exact: true, checked: true })).toBeVisible();
  await expect(page.getByRole('radio', { name: minutes, exact: true, checked: true })).toBeVisible();
  await button(page, 'Gotowe').tap();
  await expect(timeSheet(page)).toBeHidden();
}

test.use({ shouldAskAboutReminders: true });
test.beforeEach(async ({ page }) => {
  await page.clock.install({ time: getMorning() });
  await page.addInitScript(() => {
    const areTwoSheetsOpen = () =>
      [...document.querySelectorAll('[role=dialog]')].filter((sheet) =>
        sheet.checkVisibility({ opacityProperty: true }),
      ).length > 1;
    setInterval(() => areTwoSheetsOpen() && sessionStorage.setItem('two sheets', location.pathname), 50);
  });
});

/** The questions and offers must never be visible at the same time. */
test.afterEach(async ({ page }) => {
  expect(await page.evaluate(() => sessionStorage.getItem('two sheets'))).toBeNull();
});

test('schedules reminders on the days of the plan when the user allows notifications and chooses a time', async ({
  page,
  account,
}) => {
  await openPlanFromCatalogue(page, 'Pierwsze kroki');
  await expect(permissionQuestion(page)).toBeVisible();
  await button(page, 'Włącz powiadomienia').tap();
  await chooseReminderTime(page, '19', '30');
  expect(await readReminderTimes(page)).toEqual([]);

  await button(page, 'Rozpocznij ten plan').tap();
  await button(page, 'Rozpoczynamy').tap();
  await expectReminders(page, getTimesOnDays('19:30', 0, 2, 4, 6));
  await completeTraining(page);
  await expectReminders(page, getTimesOnDays('19:30', 2, 4, 6));
  await expect(reminderOffer(page)).toBeHidden();

  const [experimentRow] = await account.readRows('user_experiments');
  expect(experimentRow).toMatchObject({
    soft_ask_result: 'enable',
    outcome: 'granted',
    os_result: 'granted',
    reask_count: 0,
  });
  expect(experimentRow.converted_at && experimentRow.seen_at && experimentRow.shown_at).toBeTruthy();
});

/** Moves the app to the background, changes the settings of the device, and returns to the app. */
async function leaveAndReturn(page: Page, device: Record<string, unknown> = {}) {
  await setPageVisibility(page, 'hidden');
  await setDevice(page, device);
  await setPageVisibility(page, 'visible');
}

async function enableReminders(page: Page) {
  await page.goto('/profile/reminders');
  await page.getByRole('switch', { name: 'Przypominaj o treningu' }).tap();
  await button(page, 'Gotowe').tap();
  await expect(timeSheet(page)).toBeHidden();
}

test('asks about notifications once more a week after "not now", and then never again', async ({ page, account }) => {
  await openPlanFromCatalogue(page, 'Pierwsze kroki');
  await button(page, 'Nie teraz').tap();
  await expect(permissionQuestion(page)).toBeHidden();
  await expect.poll(async () => (await account.readRows('user_experiments'))[0]?.outcome).toBe('dismissed');

  const openPlanAfterDays = async (days: number) => {
    await page.clock.setSystemTime(getMorning(days));
    await openPlanFromCatalogue(page, 'Pośladki 14 dni');
    await expect(heading(page, 'Pośladki 14 dni')).toBeVisible();
  };
  const expectNoQuestion = async () => {
    await page.waitForTimeout(3500);
    await expect(permissionQuestion(page)).toBeHidden();
  };
  await openPlanAfterDays(6);
  await expectNoQuestion();
  await openPlanAfterDays(8);
  await button(page, 'Nie teraz').tap();
  await expect(permissionQuestion(page)).toBeHidden();
  await expect.poll(async () => (await account.readRows('user_experiments'))[0]?.reask_count).toBe(1);
  await openPlanAfterDays(30);
  await expectNoQuestion();
});

test('tells the user that the device blocks notifications, and opens its settings', async ({ page, account }) => {
  await account.setPlanHistory({ plan: 1, started: 0 });
  await setDevice(page, { notifications: 'refuse' });
  await openPlanFromCatalogue(page, 'Pośladki 14 dni');
  await button(page, 'Włącz powiadomienia').tap();
  await expect(
    page.getByText('Aby otrzymywać przypomnienia, włącz powiadomienia w ustawieniach telefonu.').first(),
  ).toBeVisible();
  await expect(permissionQuestion(page)).toBeVisible();

  await setDevice(page, { notifications: 'blocked' });
  await button(page, 'Włącz powiadomienia').tap();
  await expect(heading(page, 'Powiadomienia są wyłączone')).toBeVisible();
  await leaveAndReturn(page);
  await expect(heading(page, 'Powiadomienia są wyłączone')).toBeVisible();
  await button(page, 'Otwórz ustawienia').tap();
  await leaveAndReturn(page, { notifications: 'granted' });
  await chooseReminderTime(page, '17', '15');
  await expectReminders(page, getTimesOnDays('17:15', 0, 2, 4, 6));
});

test('removes the reminders when the device blocks notifications, and restores them when it allows them again', async ({
  page,
  account,
}) => {
  await account.setPlanHistory({ plan: 1, started: 0 });
  await enableReminders(page);
  await expectReminders(page, getTimesOnDays('18:00', 0, 2, 4, 6));
  await leaveAndReturn(page, { notifications: 'blocked' });
  await expectReminders(page, []);
  await expect(page.getByRole('switch', { name: 'Przypominaj o treningu' })).not.toBeChecked();
  await leaveAndReturn(page, { notifications: 'granted' });
  await expectReminders(page, getTimesOnDays('18:00', 0, 2, 4, 6));
});

const assignVariant = (account: Account, variant: string) =>
  postWithServiceKey('/rest/v1/user_experiments', {
    user_id: account.session.user.id,
    experiment: 'push_permission_timing',
    variant,
  });

/** The sheets and dialogs that are open. */
const visibleSheets = (page: Page) => page.getByRole('dialog').filter({ visible: true });

async function restartPlan(page: Page) {
  await button(page, /^Rozpocznij plan od nowa/).tap();
  await button(page, 'Tak, rozpoczynam od nowa').tap();
  await expect(heading(page, 'Rozpoczynamy, Ania!')).toBeAttached();
}

test('a restarted plan asks about notifications and then offers reminders, but not again after a refusal', async ({
  page,
  account,
}) => {
  await account.setPlanHistory({ plan: 1, started: 0 });
  await openPlanFromCatalogue(page, 'Pierwsze kroki');
  await restartPlan(page);
  await expect(permissionQuestion(page)).toBeVisible();
  await expect(visibleSheets(page)).toHaveCount(1);
  await button(page, 'Nie teraz').tap();
  await expect(reminderOffer(page)).toBeVisible();
  await button(page, 'Zamknij').tap();
  await expect(reminderOffer(page)).toBeHidden();
  await completeTraining(page);
  await page.waitForTimeout(2000);
  await expect(visibleSheets(page)).toHaveCount(0);
  expect(await readReminderTimes(page)).toEqual([]);
});

test('a restarted plan only offers reminders if the device already allows notifications', async ({ page, account }) => {
  await account.setPlanHistory({ plan: 1, started: 0 });
  await setDevice(page, { notifications: 'granted' });
  await page.goto('/program/active/1');
  await restartPlan(page);
  await button(page, 'Włącz przypomnienia').tap();
  await chooseReminderTime(page, '7', '15');
  await expectReminders(page, getTimesOnDays('07:15', 2, 4, 6));
});

test('offers reminders after a training even if the user has just answered "not now" about notifications', async ({
  page,
  account,
}) => {
  await account.setPlanHistory({ plan: 1, started: 0 });
  await openPlanFromCatalogue(page, 'Pierwsze kroki');
  await button(page, 'Nie teraz').tap();
  await completeTraining(page);
  await expect(reminderOffer(page)).toBeVisible();
});

test('offers reminders after the last training of a plan, before the screen of the completed plan opens', async ({
  page,
  account,
}) => {
  const done = [201, 202, 203, 204, 205].map((training, index): [number, number] => [training, 12 - 2 * index]);
  await account.setPlanHistory({ plan: 2, started: 13, done });
  await setDevice(page, { notifications: 'granted' });
  await page.goto('/training/complete/206');
  await button(page, 'Włącz przypomnienia').tap();
  await expect(timeSheet(page)).toBeVisible();
  await expect(page).toHaveURL('/training/complete/206');
  await button(page, 'Zamknij').last().tap();
  await expect(heading(page, 'Masz nową nagrodę')).toBeVisible();
});

test('does not ask about notifications before the experiment has loaded, but at the next opportunity', async ({
  page,
  account,
}) => {
  await assignVariant(account, 'C');
  const releaseVariant = await holdRequests(page, '**/user_experiments?*');
  await page.goto('/program/1');
  await button(page, 'Rozpocznij ten plan').tap();
  await button(page, 'Rozpoczynamy').tap();
  await expect(page).toHaveURL('/program/active/1');
  await expect(button(page, /^Rozpocznij trening/)).toBeVisible();
  await page.waitForTimeout(3000);
  releaseVariant();
  await page.waitForTimeout(1500);
  await expect(visibleSheets(page)).toHaveCount(0);

  await button(page, /^Rozpocznij trening/).tap();
  await button(page, 'Włącz powiadomienia').tap();
  await button(page, 'Gotowe').tap();
  await expectReminders(page, getTimesOnDays('18:00', 0, 2, 4, 6));
});

test('removes the reminders of a plan when the user leaves it', async ({ page, account }) => {
  await account.setPlanHistory({ plan: 1, started: 0 }, { plan: 3, started: 0 });
  await enableReminders(page);
  await expect.poll(async () => (await readReminderTimes(page)).length).toBe(14);
  await page.goto('/program/active/3');
  await button(page, /^Więcej/)
    .first()
    .tap();
  await visibleSheets(page).getByRole('button', { name: 'Zrezygnuj z planu' }).tap();
  await button(page, 'Tak, rezygnuję').tap();
  await expectReminders(page, getTimesOnDays('18:00', 0, 2, 4, 6));
});

test('removes all reminders at sign-out, and schedules only those of the next user', async ({ page, account }) => {
  await account.setPlanHistory({ plan: 3, started: 0 });
  await createLiveTraining(account, { startsInMinutes: 48 * 60 });
  await enableReminders(page);
  await expect.poll(async () => (await readReminderTimes(page, '')).length).toBe(15);
  const otherAccount = await Account.create();
  await otherAccount.setPlanHistory({ plan: 1, started: 0 });

  await page.goto('/profile');
  await button(page, 'Wyloguj się').tap();
  await button(page, 'Tak, wyloguj mnie').tap();
  await page.getByRole('textbox', { name: 'Twój adres e-mail' }).fill(otherAccount.email);
  expect(await readReminderTimes(page, '')).toEqual([]);
  await button(page, 'Dalej').tap();
  await expect(heading(page, 'Wpisz kod z maila')).toBeVisible();
  await page.getByRole('textbox', { name: 'Kod z maila, 6 cyfr' }).fill(await readSignInCode(otherAccount.email));
  await expect(page.getByText(/Cześć, Ania/)).toBeVisible();
  await enableReminders(page);
  await expectReminders(page, getTimesOnDays('18:00', 0, 2, 4, 6));
  expect((await readReminderTimes(page, '')).length).toBe(4);
});

test('a tapped reminder opens its training once, but not before the user has left the player', async ({
  page,
  account,
}) => {
  await account.setPlanHistory({ plan: 3, started: 0 });
  await enableReminders(page);
  await expect.poll(() => readReminderTimes(page)).toContain(getTimesOnDays('18:00', 0)[0]);

  await setDevice(page, { tapped: `training-reminder:${getTimesOnDays('', 0)[0]?.trim()}` });
  await expect(page).toHaveURL('/training/detail/301');
  await button(page, 'Wróć').tap();
  // Any change of the device makes the app check for a tapped notification again.
  await setDevice(page, { fontScale: 1 });
  await expect(page).toHaveURL('/profile/reminders');

  // `setDevice` also applies to new pages. From here on, the app always starts as if the user had tapped the reminder.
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

test('a reminder of a plan that the user has left opens a screen on which the plan can be started again', async ({
  page,
  account,
}) => {
  await account.setPlanHistory({ plan: 1, started: 0 });
  await enableReminders(page);
  await expectReminders(page, getTimesOnDays('18:00', 0, 2, 4, 6));
  const evening = getMorning();
  evening.setHours(18, 5);
  await page.clock.setSystemTime(evening);
  // The user has left the plan on another phone.
  await account.setPlanHistory();
  await setDevice(page, { tapped: `training-reminder:${getTimesOnDays('', 0)[0]?.trim()}` });
  await page.goto('/');
  await expect(page).toHaveURL('/training/detail/101');
  await expect(button(page, 'Rozpocznij ten plan').first()).toBeVisible();
});

test('schedules a reminder before a live training, unless the user has switched it off', async ({ page, account }) => {
  await page.clock.setSystemTime(new Date());
  const { program, training } = await createLiveTraining(account, { startsInMinutes: 120 });
  await setDevice(page, { notifications: 'granted' });
  await page.goto(`/program/active/${program}`);
  const [{ starts_at: startsAt }] = await account.readRows(`trainings?id=eq.${training}`);
  const reminderTime = formatDayAndTime(new Date(Date.parse(startsAt) - 15 * 60_000));
  await expect.poll(() => readReminderTimes(page, `challenge:${program}:${training}`)).toEqual([reminderTime]);
  const reminderSwitch = page.getByRole('switch', { name: /^Przypomnienia o transmisjach/ });
  await reminderSwitch.tap();
  await expect.poll(() => readReminderTimes(page, 'challenge:')).toEqual([]);
  await reminderSwitch.tap();
  await expect.poll(() => readReminderTimes(page, 'challenge:')).toEqual([reminderTime]);
  await setDevice(page, { notifications: 'blocked' });
  await leaveAndReturn(page);
  await expect.poll(() => readReminderTimes(page, 'challenge:')).toEqual([]);
  await expect(page.getByRole('link', { name: 'Otwórz ustawienia' })).toBeVisible();
});
