import {
  type Account,
  expect,
  getButton,
  getHeading,
  holdRequests,
  type Page,
  setDevice,
  startTrainingInPlayer,
  test,
} from './support';

/** Gives the user an award that they have not seen yet. */
const grantAward = (account: Account, kind: 'badge' | 'reward' | 'benefit', id: number) =>
  account.rpc('dev_set_award', { p_kind: kind, p_id: id, p_awarded: true, p_unseen: true });

/** Closes all awards that appear before the one with this title. Their number depends on the time of the test. */
async function advanceToAward(page: Page, title: string | RegExp) {
  await expect(getHeading(page, 'Zdobyto!')).toBeVisible();
  const awardTitle = page.getByText(title, { exact: true }).last();
  while (!(await awardTitle.isVisible())) await getButton(page, 'Dalej').tap();
}

test('the last training of a plan brings a badge, a reward and a discount, and the user can open each of them', async ({
  page,
  account,
}) => {
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write']);
  await account.setPlanHistory({
    plan: 1,
    started: 6,
    done: [
      [101, 6],
      [102, 4],
      [103, 2],
    ],
  });
  await page.goto('/training/104');
  await startTrainingInPlayer(page);
  await page.keyboard.press('Escape');
  await getButton(page, 'Zaznacz jako ukończony').tap();
  await expect(getHeading(page, 'Masz nową nagrodę')).toBeVisible();
  await getButton(page, 'Zamknij').last().tap();
  await expect(getHeading(page, 'Plan ukończony!')).toBeVisible();
  await getButton(page, 'Wróć').tap();

  await advanceToAward(page, 'Plan zrobiony');
  await getButton(page, 'Zobacz').tap();
  await getButton(page, /^Plan zrobiony\. Zdobyta/).tap();
  await expect(page.getByRole('dialog', { name: 'Plan zrobiony' })).toBeVisible();
  await getButton(page, 'Zamknij').last().tap();
  await expect(page.getByRole('dialog')).toBeHidden();

  await getButton(page, /^E-book „Zdrowe śniadania”\. Zdobyta/).tap();
  await getButton(page, 'Otwórz nagrodę').tap();
  await expect(page.frameLocator('iframe').getByRole('heading', { name: 'Zdrowe śniadania' })).toBeVisible();
  await getButton(page, 'Wróć').tap();

  await advanceToAward(page, '-15% na konsultację dietetyczki');
  await getButton(page, 'Zobacz').tap();
  await getButton(page, /^Słonko/).tap();
  await getButton(page, 'Skopiuj kod').tap();
  await expect(page.getByText('Skopiowano kod').first()).toBeVisible();
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe('PLAN15');
});

test.describe('a badge that the user has not seen yet', () => {
  test.beforeEach(({ account }) => grantAward(account, 'badge', 4));

  const getAwardHeading = (page: Page) => getHeading(page, 'Zdobyto!');
  /** An award appears after a short delay, so this function waits longer than the delay. */
  const expectNoAward = async (page: Page) => {
    await page.waitForTimeout(3000);
    await expect(getAwardHeading(page)).toBeHidden();
  };

  test('does not appear above the player, above a sheet or while the user is writing a message', async ({
    page,
    account,
  }) => {
    await account.setPlanHistory({ plan: 2, started: 0 });
    await grantAward(account, 'badge', 4);
    await page.goto('/training/201');
    await expect(getButton(page, 'Rozpocznij trening').last()).toBeVisible();
    await expectNoAward(page);

    // Delays the awards, because the badge could appear before the sheet on a slow machine.
    const releaseAwards = await holdRequests(page, '**/rpc/my_unseen_awards');
    await page.goto('/benefits');
    await getButton(page, /^Fala Sport/).tap();
    await expect(getButton(page, 'Skopiuj kod')).toBeVisible();
    releaseAwards();
    await expectNoAward(page);
    await page.goto('/profile/support-ticket');
    const supportMessageField = page.getByRole('textbox').last();
    await supportMessageField.fill('Dzień dobry');
    await supportMessageField.blur();
    await expectNoAward(page);
    await getButton(page, 'Wróć').tap();
    await expect(getAwardHeading(page)).toBeVisible();
  });

  test('appears before the next award, and never again after the user has closed it', async ({ page, account }) => {
    await grantAward(account, 'reward', 1);
    // The request that tells the server which awards the user has closed fails.
    await page.route('**/rpc/mark_awards_seen', (route) => route.abort());
    await page.goto('/');
    await advanceToAward(page, 'Miesiąc mocy');
    await getButton(page, 'Dalej').dblclick();
    await advanceToAward(page, /^E.book „Zdrowe śniadania”$/);
    await getButton(page, 'Zamknij').tap();
    await expect(page).toHaveURL('/');
    await expectNoAward(page);

    const markBothAwardsSeenRequest = page.waitForRequest(
      (request) => request.url().endsWith('/mark_awards_seen') && request.postDataJSON().p_award_ids.length === 2,
    );
    await page.reload();
    await markBothAwardsSeenRequest;
    await expectNoAward(page);
  });

  test('appears again after the Back button of the browser has closed it', async ({ page }) => {
    await page.goto('/');
    await expect(getAwardHeading(page)).toBeVisible();
    const awardHiddenPromise = getAwardHeading(page).waitFor({ state: 'hidden' }); // it is hidden only for a moment
    await page.goBack();
    await awardHiddenPromise;
    await expect(getAwardHeading(page)).toBeVisible();
  });

  test('appears as a flat rotating picture when the device cannot draw the 3D coin', async ({ page }) => {
    await page.addInitScript(() => {
      HTMLCanvasElement.prototype.getContext = () => null;
    });
    await page.goto('/');
    await expect(getAwardHeading(page)).toBeVisible();
    await expect(page.locator('img[src*="rewers.png"]')).toBeAttached();
    await expect(page.locator('iframe')).toHaveCount(0);
    await expect(page.locator('img[src*="seria-30.png"]')).toBeVisible();
  });
});

test('a tapped reminder closes the sheet of a reward and opens its training', async ({ page, account: _ }) => {
  const scheduledReminder = { identifier: 'test', at: Date.now(), content: { data: { trainingId: '101' } } };
  await page.addInitScript(
    (notificationsJson) => localStorage.setItem('scheduled-notifications', notificationsJson),
    JSON.stringify([scheduledReminder]),
  );
  await page.goto('/profile/badges');
  await getButton(page, /^Rozciąganie na dzień po/).tap();
  const rewardSheet = page.getByRole('dialog', { name: /^Rozciąganie/ });
  await expect(rewardSheet).toBeVisible();
  await setDevice(page, { tapped: 'test' });
  await expect(page).toHaveURL('/training/detail/101');
  await expect(rewardSheet).toBeHidden();
});

test('rejects an invalid partner URL, and shares the discount code when it cannot be copied', async ({
  page,
  account: _,
}) => {
  const benefitRow = { id: 1, title: '-10%', partner_name: 'Sklep', description: null, image_url: null };
  await page.route('**/rpc/partner_benefits_list', (route) =>
    route.fulfill({ json: [{ ...benefitRow, discount_code: ' RABAT ', url: 'javascript:alert(1)' }] }),
  );
  await page.addInitScript(() => {
    Object.defineProperty(navigator, 'clipboard', { value: undefined });
    Object.defineProperty(navigator, 'share', {
      value: async ({ text }: ShareData) => globalThis.device?.opened?.push(`shared ${text}`),
    });
  });
  await setDevice(page, { opened: [] });
  await page.goto('/benefits');
  await getButton(page, 'Sklep, -10%').tap();
  await getButton(page, 'Skopiuj kod').tap();
  await expect(page.getByText('Skopiowano kod')).toBeHidden();
  await getButton(page, 'Przejdź do partnera').tap();
  await expect(page.getByText('Nie udało się otworzyć strony partnera.').first()).toBeVisible();
  expect(await page.evaluate(() => globalThis.device?.opened)).toEqual(['shared RABAT']);
});

test('the page of a reward loads after a retry, and its links open outside the app', async ({ page, account }) => {
  await grantAward(account, 'reward', 2);
  await setDevice(page, { opened: [] });
  await page.route('**/rpc/my_unseen_awards', (route) => route.fulfill({ json: [] }));
  await page.route('**/lista.html', (route) => route.fulfill({ status: 500 }), { times: 1 });
  await page.addInitScript(() => Object.assign(window, { GestureEvent: Event })); // only Safari has this class
  await page.goto('/rewards/2');
  await expect(page.getByText('Nie udało się otworzyć nagrody')).toBeVisible();
  await page.route('**/lista.html', (route) =>
    route.fulfill({
      contentType: 'text/html',
      body: '<a href="https://sklep.example/">Sklep</a><a href="tel:112">112</a>',
    }),
  );
  await getButton(page, 'Spróbuj ponownie').tap();
  const rewardLinks = page.frameLocator('iframe').getByRole('link');
  await rewardLinks.last().tap();
  await rewardLinks.first().tap();
  await expect.poll(() => page.evaluate(() => globalThis.device?.opened)).toEqual(['https://sklep.example/']);
});

test('shows an error when the benefits do not load in time, and loads them after a retry', async ({
  page,
  account: _,
}) => {
  let isServerUnresponsive = true;
  await page.clock.install();
  await page.route('**/rpc/partner_benefits_list', (route) => (isServerUnresponsive ? undefined : route.continue()));
  await page.goto('/benefits');
  await expect(getHeading(page, 'Korzyści partnerów')).toBeVisible();
  const errorHeading = getHeading(page, 'Nie udało się wczytać korzyści');
  await expect(async () => {
    await page.clock.runFor(11_000);
    await expect(errorHeading).toBeVisible({ timeout: 500 });
  }).toPass({ timeout: 60_000 });
  isServerUnresponsive = false;
  await getButton(page, 'Spróbuj ponownie').tap();
  await expect(getButton(page, /^Fala Sport/)).toBeVisible();
  await expect(errorHeading).toBeHidden();
});
