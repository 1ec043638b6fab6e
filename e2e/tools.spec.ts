import { expect, setDevice, test } from './support';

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
