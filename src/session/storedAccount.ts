import type { Session } from '@supabase/auth-js';
import { readStoredAuthSession, supabaseStorage } from '@/data/sessionStorage';
import { BUILD_TIME } from '@/platform/build';
import type { User } from './user';

type StoredAccount = { user: User; hasCompletedOnboarding: boolean };

const ACCOUNT_STORAGE_KEY = 'auth-account';

/** Stores the user's account on the device, so that the app can start without waiting for the server. */
export const storeAccount = (account: StoredAccount) =>
  supabaseStorage.setItem(ACCOUNT_STORAGE_KEY, JSON.stringify({ ...account, build: BUILD_TIME }));

export const removeStoredAccount = () => supabaseStorage.removeItem(ACCOUNT_STORAGE_KEY);

/**
 * Returns the stored account and session. Returns null if one of them is missing or damaged, or if they belong to
 * different users.
 */
export async function readStoredAccount(): Promise<(StoredAccount & { session: Session }) | null> {
  const storedJsonTexts = await Promise.all([readStoredAuthSession(), supabaseStorage.getItem(ACCOUNT_STORAGE_KEY)]);
  try {
    const [session, { build, ...account }] = storedJsonTexts.map((text) => JSON.parse(text ?? 'null'));
    // Another build may have stored the account in a different format.
    return build === BUILD_TIME && session.user.id === account.user.id ? { ...account, session } : null;
  } catch {
    return null;
  }
}
