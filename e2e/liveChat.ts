import type { Browser } from '@playwright/test';
import { postWithServiceKey } from './liveTraining';
import { Account, expect, type Page, signIn } from './support';

const tapButton = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).tap();

/** Joins a live training and opens its chat. */
export async function openChat(page: Page, trainingId: number) {
  await page.goto(`/training/live/${trainingId}`);
  await tapButton(page, 'Dołącz do transmisji');
  await tapButton(page, 'Rozwiń czat');
}

export async function acceptChatRules(page: Page) {
  await tapButton(page, 'Zaakceptuj zasady, aby pisać');
  await tapButton(page, 'Akceptuję');
  await expect(page.getByRole('dialog')).toBeHidden();
}

/** Creates a second user, Kasia, who takes part in the challenge. Returns a page in which this user is signed in. */
export async function openSecondUserPage(browser: Browser, programId: number) {
  const kasia = await Account.create();
  await kasia.change('profiles', 'id', { first_name: 'Kasia', last_name: 'Wójcik' });
  await postWithServiceKey('/rest/v1/program_runs', { user_id: kasia.session.user.id, program_id: programId });
  const page = await browser.newPage();
  await signIn(page, kasia);
  return page;
}
