import type { Session } from '@supabase/auth-js';
import { readStoredAuthSession, supabaseStorage } from '@/data/sessionStorage';
import { BUILD_TIME } from '@/platform/build';
import type { User } from './user';

type StoredAccount = { user: User; hasCompletedOnboarding: boolean };

const STORAGE_KEY = 'auth-account';

/** Stores the user's account on the device. The app can then start without waiting for the server. */
export const storeAccount = (account: StoredAccount) =>
  supabaseStorage.setItem(STORAGE_KEY, JSON.stringify({ ...account, build: BUILD_TIME }));

export const removeStoredAccount = () => supabaseStorage.removeItem(STORAGE_KEY);

/** Returns the stored account and session. Null if one is missing or damaged, or if they belong to different users. */
export async function readStoredAccount(): Promise<(StoredAccount & { session: Session }) | null> {
  const storedTexts = await Promise.all([readStoredAuthSession(), supabaseStorage.getItem(STORAGE_KEY)]);
  try {
    const [session, { build, ...account }] = storedTexts.map((text) => JSON.parse(text ?? 'null'));
    // Another build may have stored the account in a different format.
    return build === BUILD_TIME && session.user.id === account.user.id ? { ...account, session } : null;
  } catch {
    return null;
  }
}
