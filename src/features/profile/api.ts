import { supabase } from '@/data/client';
import { withAuthTimeout } from '@/session/timeout';

const isSameAddress = (one = '', other = '') => one.toLowerCase() === other.toLowerCase();

/** Sends a code to the new address. The account keeps its old address until the user enters the code. */
export async function requestEmailChange(email: string): Promise<void> {
  const { error } = await withAuthTimeout(supabase.auth.updateUser({ email }));
  if (!error) return;
  // An earlier request may have succeeded although its response was lost. Then the code has already been sent.
  const { data } = await withAuthTimeout(supabase.auth.getUser());
  if (!isSameAddress(data.user?.new_email, email)) throw error;
}

/** Sends another code to the new address. The server needs the current address only to find the account. */
export async function resendEmailCode(currentEmail: string): Promise<void> {
  const { error } = await withAuthTimeout(supabase.auth.resend({ type: 'email_change', email: currentEmail }));
  if (error) throw error;
}

/** True when the address has changed. False when the server also requires the code that it sent to the old address. */
export async function confirmEmailChange(email: string, code: string): Promise<boolean> {
  const { data, error } = await withAuthTimeout(supabase.auth.verifyOtp({ email, token: code, type: 'email_change' }));
  if (!error) return isSameAddress(data.user?.email, email);
  // A code works only once. If the response to an earlier attempt was lost, the address has already changed on the
  // server, and only the session on this device still has the old one.
  const account = await withAuthTimeout(supabase.auth.getUser());
  if (!isSameAddress(account.data.user?.email, email)) throw error;
  await withAuthTimeout(supabase.auth.refreshSession());
  return true;
}
