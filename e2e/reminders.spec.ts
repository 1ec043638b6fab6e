/*
 * Checks end to end when the app asks about notifications and offers training reminders, and which
 * notifications it then schedules. Each test prepares an account and a simulated device, acts
 * through the Polish user interface, and compares the list that the page keeps in `localStorage`
 * with expected local times, or checks which screen opens. The page clock starts at 8:00 today, so
 * a reminder later in the day still counts for today, and an earlier one does not. Expected days
 * are computed in the test process, from its own date. A watcher runs in every test and fails it
 * if two sheets were ever visible together.
 */
import type { Response } from '@playwright/test';
import { ALMOST_FINISHED_RUN } from './account';
import { createLiveTraining } from './liveTraining';
import {
  Account,
  expect,
  getButton,
  getHeading,
  holdRequests,
  type Page,
  readSignInCode,
  setDevice,
  setPageVisibility,
  startTraining,
  test,
} from './support';
import { postWithServiceKey } from './tokens';

const getPermissionQuestion = (page: Page) => getHeading(page, 'Nie przegap treningu');
const getReminderOffer = (page: Page) => getHeading(page, 'Włączyć przypomnienia o treningu?');
const getTimeSheet = (page: Page) => getHeading(page, 'O której Ci przypominać?');

/** Returns 8:00 on the day that is `daysFromToday` days after today. */
const getEightAm = (daysFromToday = 0) => {
  const date = new Date();
  // `setDate` carries over into the next month, so four days after the 30th of a 31-day month is
  // the 3rd. Callers can pass any offset without checking the length of the month.
  date.setDate(date.getDate() + daysFromToday);
  date.setHours(8, 0, 0, 0);
  return date;
};

/**
 * The Swedish locale writes dates as `2027-03-29`, and `toTimeString` begins with `18:00:00`, of
 * which the first five characters are kept. Both use local time, so the day and the time belong
 * together.
 */
const formatDayAndTime = (date: Date) => `${date.toLocaleDateString('sv')} ${date.toTimeString().slice(0, 5)}`;

/** Returns a time of day on several days. Each item has the format `2027-03-29 18:00`. */
const getTimesOnDays = (timeOfDay: string, ...daysFromToday: number[]) =>
  daysFromToday.map((dayOffset) => `${formatDayAndTime(getEightAm(dayOffset)).slice(0, 10)} ${timeOfDay}`);

/** Returns the times of the scheduled notifications whose ID begins with `idPrefix`. */
const readReminderTimes = (page: Page, idPrefix = 'training-reminder:') =>
  page
    .evaluate(() => JSON.parse(localStorage.getItem('scheduled-notifications') ?? '[]'))
    .then((notifications: { identifier: string; at: number }[]) =>
      notifications
        .filter(({ identifier }) => identifier.startsWith(idPrefix))
        .map((notification) => formatDayAndTime(new Date(notification.at))),
    );

/**
 * Polls because the app updates its notifications some time after a tap. The comparison covers the
 * whole list in its stored order, so an extra, missing or misplaced reminder fails too.
 */
const expectReminderTimes = (page: Page, expectedTimes: string[]) =>
  expect.poll(() => readReminderTimes(page)).toEqual(expectedTimes);

/**
 * Opens a plan from the catalogue, after the app has loaded the user's variant of the experiment. Without the variant,
 * the app would not ask about notifications.
 */
async function openPlanFromCatalogue(page: Page, planTitle: string) {
  // A body that cannot be read becomes an empty text, which does not match. The wait then goes on
  // to the next response instead of failing.
  const containsVariant = async (response: Response) =>
    response.url().includes('/user_experiments') && /"variant"/.test(await response.text().catch(() => ''));
  // The wait must start before the navigation. Otherwise the response could arrive first, and the
  // test would wait for one that never comes.
  const variantResponse = page.waitForResponse(containsVariant);
  await page.goto('/plans');
  await variantResponse;
  // The title goes into the pattern unescaped, so a title with characters such as `(` or `?` would
  // need escaping first.
  await getButton(page, new RegExp(`^${planTitle}\\. Prowadzi`)).tap();
}

/** Starts the next training from the screen of the plan, and completes it. */
async function completeTraining(page: Page) {
  await getButton(page, /^Rozpocznij trening/).tap();
  await startTraining(page);
  // Escape leaves the player, and the button that marks the training as completed is tapped after
  // that.
  await page.keyboard.press('Escape');
  await getButton(page, 'Zaznacz jako ukończony').tap();
  await expect(getHeading(page, 'Brawo, Ania!')).toBeVisible();
}

async function chooseReminderTime(page: Page, hour: string, minutes: string) {
  await expect(getTimeSheet(page)).toBeVisible();
  // The exact match matters: without it, the text `7` would also match `17`.
  await page.getByRole('radiogroup', { name: 'Godzina' }).getByText(hour, { exact: true }).tap();
  await page.getByRole('radiogroup', { name: 'Minuty' }).getByText(minutes, { exact: true }).tap();
  // Both choices must be registered before the sheet is confirmed, or the app could save the time
  // that was selected earlier.
  await expect(page.getByRole('radio', { name: hour, exact: true, checked: true })).toBeVisible();
  await expect(page.getByRole('radio', { name: minutes, exact: true, checked: true })).toBeVisible();
  await getButton(page, 'Gotowe').tap();
  await expect(getTimeSheet(page)).toBeHidden();
}

test.use({ shouldAskAboutReminders: true });
test.beforeEach(async ({ page }) => {
  // This changes the time only in the page. `getEightAm` runs in the test process and takes its
  // date from there, so both sides agree on what "today" is.
  await page.clock.install({ time: getEightAm() });
  await page.addInitScript(() => {
    // With `opacityProperty`, a sheet at zero opacity does not count as visible. A sheet that has
    // faded out but is still in the document therefore causes no false alarm.
    const areTwoSheetsOpen = () =>
      [...document.querySelectorAll('[role=dialog]')].filter((sheet) =>
        sheet.checkVisibility({ opacityProperty: true }),
      ).length > 1;
    // An overlap can be too short for a normal assertion, so the page looks every 50 ms.
    // `sessionStorage` survives navigation and reloads in the same tab, so an overlap on an
    // earlier screen is still known at the end of the test.
    setInterval(() => areTwoSheetsOpen() && sessionStorage.setItem('two sheets', location.pathname), 50);
  });
});

/** The app must never show two questions or offers at the same time. */
test.afterEach(async ({ page }) => {
  // The stored value is a path, so a failure message names the screen on which the two sheets were
  // open.
  expect(await page.evaluate(() => sessionStorage.getItem('two sheets'))).toBeNull();
});

test('schedules reminders on the days of the plan when the user allows notifications and chooses a time', async ({
  page,
  account,
}) => {
  await openPlanFromCatalogue(page, 'Pierwsze kroki');
  await expect(getPermissionQuestion(page)).toBeVisible();
  await getButton(page, 'Włącz powiadomienia').tap();
  await chooseReminderTime(page, '19', '30');
  // The user has chosen a time but has not started a plan, so there is no training day to remind
  // about.
  expect(await readReminderTimes(page)).toEqual([]);

  await getButton(page, 'Rozpocznij ten plan').tap();
  await getButton(page, 'Rozpoczynamy').tap();
  // At 8:00, the reminder for 19:30 is still ahead, so today is the first of the four days.
  await expectReminderTimes(page, getTimesOnDays('19:30', 0, 2, 4, 6));
  await completeTraining(page);
  // Completing today's training removes the reminder for today and leaves the other three.
  await expectReminderTimes(page, getTimesOnDays('19:30', 2, 4, 6));
  // Reminders are already on, so the offer that can follow a training would be pointless here.
  await expect(getReminderOffer(page)).toBeHidden();

  const [experimentRow] = await account.readRows('user_experiments');
  expect(experimentRow).toMatchObject({
    soft_ask_result: 'enable',
    outcome: 'granted',
    os_result: 'granted',
    reask_count: 0,
  });
  // The chain yields the first empty value, so one missing timestamp is enough to fail the check.
  expect(experimentRow.converted_at && experimentRow.seen_at && experimentRow.shown_at).toBeTruthy();
});

/** Moves the app to the background, changes the settings of the device, and returns to the app. */
async function leaveAndReturn(page: Page, deviceChanges: Record<string, unknown> = {}) {
  // The order matters: the settings change while the app is hidden, as they would in the system
  // settings, and the app has to notice this when it becomes visible. Without `deviceChanges`,
  // only the return itself is tested.
  await setPageVisibility(page, 'hidden');
  await setDevice(page, deviceChanges);
  await setPageVisibility(page, 'visible');
}

async function enableReminders(page: Page) {
  // Confirms the sheet without touching the time. Tests that use this helper therefore expect the
  // preselected 18:00.
  await page.goto('/profile/reminders');
  await page.getByRole('switch', { name: 'Przypominaj o treningu' }).tap();
  await getButton(page, 'Gotowe').tap();
  await expect(getTimeSheet(page)).toBeHidden();
}

test('asks about notifications once more a week after "not now", and then never again', async ({ page, account }) => {
  await openPlanFromCatalogue(page, 'Pierwsze kroki');
  await getButton(page, 'Nie teraz').tap();
  await expect(getPermissionQuestion(page)).toBeHidden();
  // Waits until the refusal is stored on the server, because the next steps load the page again
  // and depend on it.
  await expect.poll(async () => (await account.readRows('user_experiments'))[0]?.outcome).toBe('dismissed');

  const openPlanAfterDays = async (days: number) => {
    // The offset counts from the real today, not from the previous jump. Calls with 6 and then 8
    // mean six and eight days after the first refusal.
    await page.clock.setSystemTime(getEightAm(days));
    await openPlanFromCatalogue(page, 'Pośladki 14 dni');
    await expect(getHeading(page, 'Pośladki 14 dni')).toBeVisible();
  };
  const expectNoPermissionQuestion = async () => {
    // A question that has not appeared yet also counts as hidden, so the check would pass at once.
    // The pause gives a wrong question time to open.
    await page.waitForTimeout(3500);
    await expect(getPermissionQuestion(page)).toBeHidden();
  };
  // Six days is just under the week, and eight days is just over it, so the two visits enclose the
  // limit.
  await openPlanAfterDays(6);
  await expectNoPermissionQuestion();
  await openPlanAfterDays(8);
  await getButton(page, 'Nie teraz').tap();
  await expect(getPermissionQuestion(page)).toBeHidden();
  // The counter covers only repeated questions: it is 0 after the first one and 1 after the
  // second.
  await expect.poll(async () => (await account.readRows('user_experiments'))[0]?.reask_count).toBe(1);
  // Without a restart, the app must also know that it has asked twice.
  await page.goBack();
  // Opens the plan by a tap instead of `openPlanFromCatalogue`, which would load the page again
  // and so discard what the running app remembers.
  await getButton(page, /^Pierwsze kroki\. Prowadzi/).tap();
  await expectNoPermissionQuestion();
  // Day 30 is 22 days after the second refusal. A rule that merely waits for another week would
  // ask here.
  await openPlanAfterDays(30);
  await expectNoPermissionQuestion();
});

test('tells the user that the device blocks notifications, and opens its settings', async ({ page, account }) => {
  await account.setPlanHistory({ plan: 1, started: 0 });
  // `refuse` and `blocked` lead to different results: after the first, the question stays open
  // with a hint, and after the second, a separate sheet offers the settings.
  await setDevice(page, { notifications: 'refuse' });
  await openPlanFromCatalogue(page, 'Pośladki 14 dni');
  await getButton(page, 'Włącz powiadomienia').tap();
  await expect(
    page.getByText('Aby otrzymywać przypomnienia, włącz powiadomienia w ustawieniach telefonu.').first(),
  ).toBeVisible();
  await expect(getPermissionQuestion(page)).toBeVisible();

  await setDevice(page, { notifications: 'blocked' });
  await getButton(page, 'Włącz powiadomienia').tap();
  await expect(getHeading(page, 'Powiadomienia są wyłączone')).toBeVisible();
  // Returning without having changed anything must not close the sheet, since the device still
  // blocks notifications.
  await leaveAndReturn(page);
  await expect(getHeading(page, 'Powiadomienia są wyłączone')).toBeVisible();
  await getButton(page, 'Otwórz ustawienia').tap();
  await leaveAndReturn(page, { notifications: 'granted' });
  // The time sheet opens on the return itself. The user does not have to tap the button for
  // notifications again.
  await chooseReminderTime(page, '17', '15');
  await expectReminderTimes(page, getTimesOnDays('17:15', 0, 2, 4, 6));
});

test('removes the reminders when the device blocks notifications, and restores them when it allows them again', async ({
  page,
  account,
}) => {
  await account.setPlanHistory({ plan: 1, started: 0 });
  await enableReminders(page);
  await expectReminderTimes(page, getTimesOnDays('18:00', 0, 2, 4, 6));
  await leaveAndReturn(page, { notifications: 'blocked' });
  await expectReminderTimes(page, []);
  // The switch shows whether reminders can really arrive, not just what the user once chose.
  await expect(page.getByRole('switch', { name: 'Przypominaj o treningu' })).not.toBeChecked();
  await leaveAndReturn(page, { notifications: 'granted' });
  // No time is chosen again, so 18:00 must have been kept while notifications were blocked.
  await expectReminderTimes(page, getTimesOnDays('18:00', 0, 2, 4, 6));
});

/**
 * Creates the row of the experiment before the app opens, so that the test itself decides which
 * variant the user has.
 */
const assignVariant = (account: Account, variant: string) =>
  postWithServiceKey('/rest/v1/user_experiments', {
    user_id: account.session.user.id,
    experiment: 'push_permission_timing',
    variant,
  });

/** Returns the sheets and dialogs that are visible. */
const getVisibleDialogs = (page: Page) => page.getByRole('dialog').filter({ visible: true });

async function restartPlan(page: Page) {
  await getButton(page, /^Rozpocznij plan od nowa/).tap();
  await getButton(page, 'Tak, rozpoczynam od nowa').tap();
  // Requires the heading only in the document, not visible, because a sheet may open over this
  // screen.
  await expect(getHeading(page, 'Rozpoczynamy, Ania!')).toBeAttached();
}

test('a restarted plan asks about notifications and then offers reminders, but not again after a refusal', async ({
  page,
  account,
}) => {
  await account.setPlanHistory({ plan: 1, started: 0 });
  await openPlanFromCatalogue(page, 'Pierwsze kroki');
  await restartPlan(page);
  await expect(getPermissionQuestion(page)).toBeVisible();
  // Both the question and the offer are due after a restart. They must come one after the other,
  // so exactly one dialog may be open now.
  await expect(getVisibleDialogs(page)).toHaveCount(1);
  await getButton(page, 'Nie teraz').tap();
  await expect(getReminderOffer(page)).toBeVisible();
  await getButton(page, 'Zamknij').tap();
  await expect(getReminderOffer(page)).toBeHidden();
  await page.reload(); // the app must still know the refusal after a restart
  await completeTraining(page);
  // Gives an unwanted offer time to appear, because a count of zero would otherwise pass
  // immediately.
  await page.waitForTimeout(2000);
  await expect(getVisibleDialogs(page)).toHaveCount(0);
  expect(await readReminderTimes(page)).toEqual([]);
});

test('a restarted plan only offers reminders if the device already allows notifications', async ({ page, account }) => {
  await account.setPlanHistory({ plan: 1, started: 0 });
  await setDevice(page, { notifications: 'granted' });
  // Goes straight to the active plan. The permission is already granted, so the question that
  // needs the experiment is not expected.
  await page.goto('/program/active/1');
  await restartPlan(page);
  await getButton(page, 'Włącz przypomnienia').tap();
  await chooseReminderTime(page, '7', '15');
  // Today is missing because 07:15 has already passed at 8:00. The radio button is labelled `7`,
  // but the formatted time has a leading zero.
  await expectReminderTimes(page, getTimesOnDays('07:15', 2, 4, 6));
});

test('offers reminders after a training even if the user has just answered "not now" about notifications', async ({
  page,
  account,
}) => {
  await account.setPlanHistory({ plan: 1, started: 0 });
  await openPlanFromCatalogue(page, 'Pierwsze kroki');
  // This answer concerns only the permission. The offer itself has not been refused yet, unlike in
  // the test of the restarted plan, so it may still appear.
  await getButton(page, 'Nie teraz').tap();
  await completeTraining(page);
  await expect(getReminderOffer(page)).toBeVisible();
});

test('offers reminders after the last training of a plan, before the screen of the completed plan opens', async ({
  page,
  account,
}) => {
  await account.setPlanHistory(ALMOST_FINISHED_RUN);
  await setDevice(page, { notifications: 'granted' });
  await page.goto('/training/complete/206');
  await getButton(page, 'Włącz przypomnienia').tap();
  await expect(getTimeSheet(page)).toBeVisible();
  // The address must stay the same while the sheet is open. Moving on now would take the choice of
  // a time away from the user.
  await expect(page).toHaveURL('/training/complete/206');
  // More than one button can have this name while a sheet lies over the screen, so the last one in
  // the document is used.
  await getButton(page, 'Zamknij').last().tap();
  await expect(getHeading(page, 'Masz nową nagrodę')).toBeVisible();
});

test('does not ask about notifications before the experiment has loaded, but at the next opportunity', async ({
  page,
  account,
}) => {
  await assignVariant(account, 'C');
  // The requests must be held before the page opens. `openPlanFromCatalogue` cannot be used here,
  // because it waits for the very response that is being held back.
  const releaseVariant = await holdRequests(page, '**/user_experiments?*');
  await page.goto('/program/1');
  await getButton(page, 'Rozpocznij ten plan').tap();
  await getButton(page, 'Rozpoczynamy').tap();
  await expect(page).toHaveURL('/program/active/1');
  await expect(getButton(page, /^Rozpocznij trening/)).toBeVisible();
  // The screen stays open for a while without a variant. After the release, a second pause shows
  // that the late response does not open a question on its own.
  await page.waitForTimeout(3000);
  releaseVariant();
  await page.waitForTimeout(1500);
  await expect(getVisibleDialogs(page)).toHaveCount(0);

  // Starting a training is the next opportunity, and now the variant is known.
  await getButton(page, /^Rozpocznij trening/).tap();
  await getButton(page, 'Włącz powiadomienia').tap();
  await getButton(page, 'Gotowe').tap();
  // The training was only started, not completed, so today keeps its reminder.
  await expectReminderTimes(page, getTimesOnDays('18:00', 0, 2, 4, 6));
});

test('removes the reminders of a plan when the user leaves it', async ({ page, account }) => {
  await account.setPlanHistory({ plan: 1, started: 0 }, { plan: 3, started: 0 });
  await enableReminders(page);
  // Waits for the reminders of both plans, so that the later list of four shows a real removal and
  // not an unfinished update.
  await expect.poll(async () => (await readReminderTimes(page)).length).toBe(14);
  await page.goto('/program/active/3');
  await getButton(page, /^Więcej/)
    .first()
    .tap();
  await getVisibleDialogs(page).getByRole('button', { name: 'Zrezygnuj z planu' }).tap();
  await getButton(page, 'Tak, rezygnuję').tap();
  await expectReminderTimes(page, getTimesOnDays('18:00', 0, 2, 4, 6));
});

test('removes all reminders at sign-out, and schedules only those of the next user', async ({ page, account }) => {
  await account.setPlanHistory({ plan: 3, started: 0 });
  await createLiveTraining(account, { startsInMinutes: 47 * 60 });
  await enableReminders(page);
  // The empty prefix matches every ID, so notifications for live trainings, which begin with
  // `challenge:`, are counted as well.
  await expect.poll(async () => (await readReminderTimes(page, '')).length).toBe(15);
  const nextAccount = await Account.create();
  await nextAccount.setPlanHistory({ plan: 1, started: 0 });

  await page.goto('/profile');
  await getButton(page, 'Wyloguj się').tap();
  await getButton(page, 'Tak, wyloguj mnie').tap();
  await page.getByRole('textbox', { name: 'Twój adres e-mail' }).fill(nextAccount.email);
  // Reads the list once, without polling: the reminders must already be gone when the sign-in form
  // can be filled in.
  expect(await readReminderTimes(page, '')).toEqual([]);
  await getButton(page, 'Dalej').tap();
  await expect(getHeading(page, 'Wpisz kod z maila')).toBeVisible();
  await page.getByRole('textbox', { name: 'Kod z maila, 6 cyfr' }).fill(await readSignInCode(nextAccount.email));
  await expect(page.getByText(/Cześć, Ania/)).toBeVisible();
  await enableReminders(page);
  await expectReminderTimes(page, getTimesOnDays('18:00', 0, 2, 4, 6));
  // The previous check looks only at training reminders. This total also proves that no
  // notification for the first user's live training has come back.
  expect((await readReminderTimes(page, '')).length).toBe(4);
});

test('a tapped reminder opens its training once, but not before the user has left the player', async ({
  page,
  account,
}) => {
  await account.setPlanHistory({ plan: 3, started: 0 });
  await enableReminders(page);
  await expect.poll(() => readReminderTimes(page)).toContain(getTimesOnDays('18:00', 0)[0]);

  // An empty time of day gives `2027-03-29 ` with a space at the end. After trimming, the ID is
  // `training-reminder:2027-03-29`, which names a day and no plan.
  await setDevice(page, { tapped: `training-reminder:${getTimesOnDays('', 0)[0]?.trim()}` });
  await expect(page).toHaveURL('/training/detail/301');
  await getButton(page, 'Wróć').tap();
  // After any change to the simulated device, the app checks again whether the user has tapped a notification.
  await setDevice(page, { fontScale: 1 });
  // A tap that has been handled must not open the training a second time.
  await expect(page).toHaveURL('/profile/reminders');

  // `setDevice` also applies to new pages. From here on, the app always starts as if the user had tapped the reminder.
  await page.goto('/');
  await expect(page).toHaveURL('/training/detail/301');
  await page.goBack();
  await expect(page.getByText(/Cześć, Ania/)).toBeVisible();
  await page.goto('/training/302');
  await expect(getButton(page, 'Rozpocznij trening').last()).toBeVisible();
  // Gives the app time to interrupt the player wrongly. Only after Escape may the tapped reminder
  // open its training.
  await page.waitForTimeout(2000);
  await expect(page).toHaveURL('/training/302');
  await page.keyboard.press('Escape');
  await expect(page).toHaveURL('/training/detail/301');
});

test('a reminder for a plan that the user has left opens a screen on which the plan can be started again', async ({
  page,
  account,
}) => {
  await account.setPlanHistory({ plan: 1, started: 0 });
  await enableReminders(page);
  await expectReminderTimes(page, getTimesOnDays('18:00', 0, 2, 4, 6));
  const eveningTime = getEightAm();
  // Five minutes after the reminder for 18:00, as if the user had just tapped it.
  eveningTime.setHours(18, 5);
  await page.clock.setSystemTime(eveningTime);
  // The user has left the plan on another phone.
  await account.setPlanHistory();
  await setDevice(page, { tapped: `training-reminder:${getTimesOnDays('', 0)[0]?.trim()}` });
  await page.goto('/');
  await expect(page).toHaveURL('/training/detail/101');
  await expect(getButton(page, 'Rozpocznij ten plan').first()).toBeVisible();
});

test('schedules a reminder before a live training, unless the user has switched it off', async ({ page, account }) => {
  // Replaces the 8:00 from `beforeEach` with the real time, because the start of the live training
  // is given in minutes from now.
  await page.clock.setSystemTime(new Date());
  const { program: programId, training: trainingId } = await createLiveTraining(account, { startsInMinutes: 120 });
  await setDevice(page, { notifications: 'granted' });
  await page.goto(`/program/active/${programId}`);
  const [{ starts_at: startsAt }] = await account.readRows(`trainings?id=eq.${trainingId}`);
  // The reminder comes 15 minutes before the start, so a training at 14:00 gives 13:45. The start
  // is read from the stored row, which avoids differences from computing it twice.
  const reminderTime = formatDayAndTime(new Date(Date.parse(startsAt) - 15 * 60_000));
  // The prefix names the plan and the training, which proves that the reminder belongs to this
  // one. The later checks use the shorter prefix, so they also cover other live trainings.
  await expect.poll(() => readReminderTimes(page, `challenge:${programId}:${trainingId}`)).toEqual([reminderTime]);
  const reminderSwitch = page.getByRole('switch', { name: /^Przypomnienia o transmisjach/ });
  await reminderSwitch.tap();
  await expect.poll(() => readReminderTimes(page, 'challenge:')).toEqual([]);
  await reminderSwitch.tap();
  await expect.poll(() => readReminderTimes(page, 'challenge:')).toEqual([reminderTime]);
  await setDevice(page, { notifications: 'blocked' });
  // The device was changed while the app was visible. This return makes the app look at the
  // permission again.
  await leaveAndReturn(page);
  await expect.poll(() => readReminderTimes(page, 'challenge:')).toEqual([]);
  await expect(page.getByRole('link', { name: 'Otwórz ustawienia' })).toBeVisible();
});
