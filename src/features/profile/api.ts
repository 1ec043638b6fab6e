import { supabase } from '@/data/client';
import { withAuthTimeout } from '@/session/timeout';

const isSameEmail = (firstEmail = '', secondEmail = '') => firstEmail.toLowerCase() === secondEmail.toLowerCase();

/** Sends a code to the new e-mail address. The account keeps its old address until the user enters the code. */
export async function requestEmailChange(email: string): Promise<void> {
  const { error } = await withAuthTimeout(supabase.auth.updateUser({ email }));
  if (!error) return;
  // An earlier request might have succeeded although its response was lost. In that case, the code was already sent.
  const { data } = await withAuthTimeout(supabase.auth.getUser());
  if (!isSameEmail(data.user?.new_email, email)) throw error;
}

/** Sends another code to the new e-mail address. The server needs the current address only to find the account. */
export async function resendEmailCode(currentEmail: string): Promise<void> {
  const { error } = await withAuthTimeout(supabase.auth.resend({ type: 'email_change', email: currentEmail }));
  if (error) throw error;
}

/** Returns false when the user must also confirm the change with the code that was sent to their old e-mail address. */
export async function confirmEmailChange(email: string, code: string): Promise<boolean> {
  const { data, error } = await withAuthTimeout(supabase.auth.verifyOtp({ email, token: code, type: 'email_change' }));
  if (!error) return isSameEmail(data.user?.email, email);
  // Each code works only once. If the response to an earlier attempt was lost, the server has already changed the
  // e-mail address, and only the session on this device still contains the old one.
  const account = await withAuthTimeout(supabase.auth.getUser());
  if (!isSameEmail(account.data.user?.email, email)) throw error;
  await withAuthTimeout(supabase.auth.refreshSession());
  return true;
}
