import type { Locator } from '@playwright/test';
import { expect, type Page, setDevice, test } from './support';

test('a tester previews a scenario and then returns to their own plans', async ({ page, account: _ }) => {
  await page.goto('/profile/tools');
  await page.getByRole('button', { name: /^Kilka planów naraz/ }).tap();
  await page.getByRole('button', { name: 'Podgląd', exact: true }).tap();

  await expect(page.getByLabel('Podgląd: Kilka planów naraz')).toBeVisible();
  await page.getByRole('button', { name: 'Rozpocznij trening' }).first().tap();
  await expect(page.getByLabel('Podgląd: Kilka planów naraz')).toBeHidden(); // the bar must not cover the video
  await page.goBack();
  await page.getByRole('button', { name: 'Wyjdź z podglądu' }).tap();
  await expect(page.getByRole('button', { name: 'Rozpocznij od tego planu' })).toBeVisible();
});

test('a training completed in a preview does not count for the real plan of the tester', async ({ page, account }) => {
  await account.rpc('activate_program', { p_program_id: 1 });
  await page.goto('/profile/tools?preview=plan-not-started&then=/training/complete/101');
  await expect(page.getByRole('heading', { name: 'Brawo, Ania!' })).toBeVisible();
  await page.getByRole('button', { name: 'Gotowe' }).tap();
  await page.getByRole('button', { name: 'Wyjdź z podglądu' }).tap();
  await expect(page.getByRole('button', { name: 'Rozpocznij trening' })).toBeVisible();
  expect(await account.readRows('training_completions')).toEqual([]);
});

test('a URL can open a scenario, but cannot lead to another website', async ({ page, account: _ }) => {
  await page.goto('/profile/tools?preview=streak-30&then=//example.com');
  await expect(page.getByRole('button', { name: 'Seria: 30 dni z rzędu' })).toBeVisible();
  await page.goto('/profile/tools?preview=plan-limit&then=/plans');
  await expect(page).toHaveURL('/plans');
});

test('sends a complete problem report, even if the first attempt fails', async ({ page, account: _ }) => {
  test.skip(!process.env.APP_URL, 'The app of `npm start` has no CRASH_REPORTS_DSN, so it sends no reports.');
  await setDevice(page, { screenshot: true });
  const problemReports: string[] = [];
  await page.route('**/api/1/envelope/**', async (route) => {
    const envelopeText = route.request().postDataBuffer()?.toString('latin1') ?? '';
    const isReport = envelopeText.includes('"type":"feedback"');
    if (isReport) problemReports.push(envelopeText);
    const status = isReport && problemReports.length === 1 ? 503 : 200;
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

  const [, problemReport = ''] = problemReports;
  for (const expectedText of ['Ekran zrobil sie bialy', '"screen":"/plans"', 'krok 01', 'screenshot.png']) {
    expect(problemReport).toContain(expectedText);
  }
});

test('the floating button for testers moves to the side to which it is dragged, and a tap opens its menu', async ({
  page,
  account: _,
}) => {
  await page.goto('/plans');
  const testerButton = page.getByRole('button', { name: 'Przycisk zespołu' });
  const readButtonLeft = async () => (await testerButton.boundingBox())?.x;
  await expect.poll(readButtonLeft).toBe(312);
  await dragWithTouch(page, testerButton, { x: 90, y: 300 });
  await expect.poll(readButtonLeft).toBe(4);
  await expect(page.getByRole('button', { name: 'Ukryj przycisk' })).toBeHidden();

  await page.setViewportSize({ width: 800, height: 360 });
  await expect(testerButton).toBeInViewport({ ratio: 1 });
  await testerButton.tap();
  await page.getByRole('button', { name: 'Ukryj przycisk' }).tap();
  await expect(testerButton).toBeHidden();
});

/** Drags an element with touch events, because Playwright can only drag with the mouse. */
async function dragWithTouch(page: Page, element: Locator, targetPosition: { x: number; y: number }) {
  const { x, y } = (await element.boundingBox()) ?? { x: 0, y: 0 };
  const cdpSession = await page.context().newCDPSession(page);
  const dispatchTouch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    cdpSession.send('Input.dispatchTouchEvent', { type, touchPoints });
  await dispatchTouch('touchStart', { x: x + 20, y: y + 20 });
  for (const fraction of [0.1, 0.2, 0.4, 0.7, 1]) {
    await dispatchTouch('touchMove', {
      x: x + 20 + (targetPosition.x - x - 20) * fraction,
      y: y + 20 + (targetPosition.y - y - 20) * fraction,
    });
  }
  await dispatchTouch('touchEnd');
}
