import type { Browser } from '@playwright/test';
import { asOperator } from './liveDay';
import { Account, expect, type Page, signIn } from './support';

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).tap();

/** Takes part in the live, with the chat open. */
export async function openChat(page: Page, training: number) {
  await page.goto(`/training/live/${training}`);
  await press(page, 'Dołącz do transmisji');
  await press(page, 'Rozwiń czat');
}

export async function acceptRules(page: Page) {
  await press(page, 'Zaakceptuj zasady, aby pisać');
  await press(page, 'Akceptuję');
  await expect(page.getByRole('dialog')).toBeHidden();
}

/** Kasia trains along on a phone of her own. */
export async function openKasia(browser: Browser, program: number) {
  const kasia = await Account.create();
  await kasia.change('profiles', 'id', { first_name: 'Kasia', last_name: 'Wójcik' });
  await asOperator('/rest/v1/program_runs', { user_id: kasia.session.user.id, program_id: program });
  const phone = await browser.newPage();
  await signIn(phone, kasia);
  return phone;
}
