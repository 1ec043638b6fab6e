import { supabase } from '@/data/client';
import { withAuthTimeout } from '@/session/timeout';

const sameAddress = (one = '', other = '') => one.toLowerCase() === other.toLowerCase();

/** Sends a code to the new address; until she types it, she keeps the old one. */
export async function requestEmailChange(email: string): Promise<void> {
  const { error } = await withAuthTimeout(supabase.auth.updateUser({ email }));
  if (!error) return;
  // The answer to an earlier attempt may have been lost: then the code is in her mail already.
  const { data } = await withAuthTimeout(supabase.auth.getUser());
  if (!sameAddress(data.user?.new_email, email)) throw error;
}

/** The server finds the account by its present address; the code goes to the new one all the same. */
export async function resendEmailCode(presentEmail: string): Promise<void> {
  const { error } = await withAuthTimeout(supabase.auth.resend({ type: 'email_change', email: presentEmail }));
  if (error) throw error;
}

/** Whether the account has the new address now: some servers ask for a second code, from the old one. */
export async function confirmEmailChange(email: string, code: string): Promise<boolean> {
  const { data, error } = await withAuthTimeout(supabase.auth.verifyOtp({ email, token: code, type: 'email_change' }));
  if (!error) return sameAddress(data.user?.email, email);
  // The code works once. When the answer to it was lost, the account has changed and only this phone does not know.
  const account = await withAuthTimeout(supabase.auth.getUser());
  if (!sameAddress(account.data.user?.email, email)) throw error;
  await withAuthTimeout(supabase.auth.refreshSession());
  return true;
}
