import { test as base, expect, type Page } from '@playwright/test';
import { Account, signedInStorage } from './account';

/** Opens the app as her from the next page on. */
export const signIn = (page: Page, account: Account) =>
  page.context().setStorageState(signedInStorage(account, base.info().project.use.baseURL ?? ''));

/** What the phone would tell: font size, keyboard, permissions, the screen reader and the like. */
export async function setDevice(page: Page, device: Record<string, unknown>) {
  const apply = (settings: typeof device) => {
    const host = globalThis as unknown as { device?: object };
    host.device = { ...host.device, ...settings };
    dispatchEvent(new Event('device'));
  };
  await page.addInitScript(apply, device);
  await page.evaluate(apply, device);
}

/** Naming `her` in a test signs a new account in; without it the app opens signed out. */
export const test = base.extend<{ her: Account }>({
  her: async ({ page }, use) => {
    const her = await Account.create();
    await signIn(page, her);
    await use(her);
  },
});

export { Account, readCode } from './account';
export { expect, type Page };
