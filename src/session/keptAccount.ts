import type { Session } from '@supabase/auth-js';
import { readStoredAuthSession, supabaseStorage } from '@/data/sessionStorage';
import { BUILD_TIME } from '@/platform/build';
import type { User } from './user';

type Account = { user: User; hasCompletedOnboarding: boolean };

const KEY = 'auth-account';

/** Keeps her account on the phone beside her session, for starts without an answer of the server. */
export const keepAccount = (account: Account) =>
  supabaseStorage.setItem(KEY, JSON.stringify({ ...account, build: BUILD_TIME }));

export const forgetAccount = () => supabaseStorage.removeItem(KEY);

/** Her account with the session it belongs to; nothing when one of them is missing, damaged or somebody else's. */
export async function readKeptAccount(): Promise<(Account & { session: Session }) | null> {
  const texts = await Promise.all([readStoredAuthSession(), supabaseStorage.getItem(KEY)]);
  try {
    const [session, { build, ...account }] = texts.map((text) => JSON.parse(text ?? 'null'));
    // Another build may give an account another form.
    return build === BUILD_TIME && session.user.id === account.user.id ? { ...account, session } : null;
  } catch {
    return null;
  }
}
