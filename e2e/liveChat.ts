import type { Browser } from '@playwright/test';
import { Account, expect, getButton, type Page, signIn } from './support';
import { postWithServiceKey } from './tokens';

/** Joins a live training and opens its chat. */
export async function openChat(page: Page, trainingId: number) {
  await page.goto(`/training/live/${trainingId}`);
  await getButton(page, 'Dołącz do transmisji').tap();
  await getButton(page, 'Rozwiń czat').tap();
}

export async function acceptChatRules(page: Page) {
  await getButton(page, 'Zaakceptuj zasady, aby pisać').tap();
  await getButton(page, 'Akceptuję').tap();
  await expect(page.getByRole('dialog')).toBeHidden();
}

/** Creates a second user, Kasia, who takes part in the challenge. Returns a page on which this user is signed in. */
export async function openSecondUserPage(browser: Browser, programId: number) {
  const secondAccount = await Account.create();
  await secondAccount.change('profiles', 'id', { first_name: 'Kasia', last_name: 'Wójcik' });
  await postWithServiceKey('/rest/v1/program_runs', { user_id: secondAccount.session.user.id, program_id: programId });
  const page = await browser.newPage();
  await signIn(page, secondAccount);
  return page;
}
