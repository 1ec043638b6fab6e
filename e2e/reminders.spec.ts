import { addLiveDay } from './liveDay';
import { Account, expect, type Page, readCode, setDevice, signIn, test } from './support';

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
test.beforeEach(({ page }) => page.clock.install({ time: morning() }));

test('she allows notifications, chooses her hour, and is reminded on the days of her plan until she has trained', async ({
  page,
  her,
}) => {
  await page.goto('/program/1');
  await expect(question(page)).toBeVisible();
  await button(page, 'Włącz powiadomienia').tap();
  await chooseHour(page, '19', '30');
  expect(await reminders(page)).toEqual([]);

  await button(page, 'Rozpocznij ten plan').tap();
  await button(page, 'Rozpoczynamy').tap();
  await reminds(page, at('19:30', 0, 2, 4, 6));
  await page.goto('/training/complete/101');
  await expect(heading(page, 'Brawo, Ania!')).toBeVisible();
  await reminds(page, at('19:30', 2, 4, 6));
  await expect(offer(page)).toBeHidden();

  const [row] = await her.read('user_experiments');
  expect(row).toMatchObject({ soft_ask_result: 'enable', outcome: 'granted', os_result: 'granted', reask_count: 0 });
  expect(row.converted_at && row.seen_at && row.shown_at).toBeTruthy();
});
