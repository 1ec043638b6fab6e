import type { Locator } from '@playwright/test';
import { expect, type Page, setDevice, test } from './support';

test('a tester looks at a scenario, which saves nothing, and goes back to her own plans', async ({ page, her: _ }) => {
  await page.goto('/profile/tools');
  await page.getByRole('button', { name: /^Kilka planów naraz/ }).tap();
  await page.getByRole('button', { name: 'Podgląd', exact: true }).tap();

  await expect(page.getByLabel('Podgląd: Kilka planów naraz')).toBeVisible();
  await page.getByRole('button', { name: 'Rozpocznij trening' }).first().tap();
  await expect(page.getByLabel('Podgląd: Kilka planów naraz')).toBeHidden(); // nothing lies over a film
  await page.goBack();
  await page.getByRole('button', { name: 'Wyjdź z podglądu' }).tap();
  await expect(page.getByRole('button', { name: 'Rozpocznij od tego planu' })).toBeVisible();
});

test('a training that she finishes in a preview does not count in her own plan', async ({ page, her }) => {
  await her.rpc('activate_program', { p_program_id: 1 });
  await page.goto('/profile/tools?preview=plan-not-started&then=/training/complete/101');
  await expect(page.getByRole('heading', { name: 'Brawo, Ania!' })).toBeVisible();
  await page.getByRole('button', { name: 'Gotowe' }).tap();
  await page.getByRole('button', { name: 'Wyjdź z podglądu' }).tap();
  await expect(page.getByRole('button', { name: 'Rozpocznij trening' })).toBeVisible();
  expect(await her.read('training_completions')).toEqual([]);
});

test('an address opens a scenario, but never leads out of the application', async ({ page, her: _ }) => {
  await page.goto('/profile/tools?preview=streak-30&then=//example.com');
  await expect(page.getByRole('button', { name: 'Seria: 30 dni z rzędu' })).toBeVisible();
  await page.goto('/profile/tools?preview=plan-limit&then=/plans');
  await expect(page).toHaveURL('/plans');
});

test('a report arrives whole, also after a first attempt that was lost', async ({ page, her: _ }) => {
  await setDevice(page, { screenshot: true });
  const reports: string[] = [];
  await page.route('**/api/1/envelope/**', async (route) => {
    const text = route.request().postDataBuffer()?.toString('latin1') ?? '';
    const isReport = text.includes('"type":"feedback"');
    if (isReport) reports.push(text);
    const status = isReport && reports.length === 1 ? 503 : 200;
    await route.fulfill({ status, headers: { 'access-control-allow-origin': '*' }, json: {} });
  });
  await page.goto('/plans');
  await page.getByRole('button', { name: 'Przycisk zespołu' }).tap();
  await page.getByRole('button', { name: 'Zgłoś problem' }).tap();
  await expect(page).toHaveURL('/plans');
  await page.getByRole('textbox').fill('Ekran zrobil sie bialy');
  await page.getByRole('button', { name: 'Wyślij' }).tap();
  await expect(page.getByText('Nie udało się wysłać. Spróbuj ponownie.').first()).toBeVisible();
  await page.getByRole('button', { name: 'Wyślij' }).tap();
  await expect(page.getByText('Wysłano. Dziękujemy!').first()).toBeVisible();

  const [, report = ''] = reports;
  for (const part of ['Ekran zrobil sie bialy', '"screen":"/plans"', 'krok 01', 'screenshot.png']) {
    expect(report).toContain(part);
  }
});

test("the team's button rests at the side to which it is pushed, and a tap opens its menu", async ({
  page,
  her: _,
}) => {
  await page.goto('/plans');
  const button = page.getByRole('button', { name: 'Przycisk zespołu' });
  const left = async () => (await button.boundingBox())?.x;
  await expect.poll(left).toBe(312);
  await push(page, button, { x: 90, y: 300 });
  await expect.poll(left).toBe(4);
  await expect(page.getByRole('button', { name: 'Ukryj przycisk' })).toBeHidden();

  await page.setViewportSize({ width: 800, height: 360 });
  await expect(button).toBeInViewport({ ratio: 1 });
  await button.tap();
  await page.getByRole('button', { name: 'Ukryj przycisk' }).tap();
  await expect(button).toBeHidden();
});

/** With a finger: a touch that moves. */
async function push(page: Page, what: Locator, to: { x: number; y: number }) {
  const { x, y } = (await what.boundingBox()) ?? { x: 0, y: 0 };
  const finger = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints });
  await touch('touchStart', { x: x + 20, y: y + 20 });
  for (const part of [0.1, 0.2, 0.4, 0.7, 1]) {
    await touch('touchMove', { x: x + 20 + (to.x - x - 20) * part, y: y + 20 + (to.y - y - 20) * part });
  }
  await touch('touchEnd');
}
