import { supabase } from './client';

/** Asks for a code for an existing account. */
export async function sendSignInCode(email: string): Promise<'sent' | 'noAccount'> {
  const { error } = await supabase.auth.signInWithOtp({ email: email.trim(), options: { shouldCreateUser: false } });
  if (!error) return 'sent';
  if (error.code === 'otp_disabled') return 'noAccount';
  throw error;
}

/** Asks for a code that opens a new account. */
export async function sendSignUpCode(email: string): Promise<void> {
  const { error } = await supabase.auth.signInWithOtp({ email: email.trim(), options: { shouldCreateUser: true } });
  if (error) throw error;
}

/** The session itself arrives as an event of the client. */
export async function verifySignInOtp(email: string, code: string): Promise<void> {
  const { error } = await supabase.auth.verifyOtp({ email: email.trim(), token: code, type: 'email' });
  if (error) throw error;
  // One phone per account: the server ends the sessions of the others.
  supabase.rpc('claim_app_session', { p_platform: 'android' }).then(
    () => {},
    () => {},
  );
}

export async function deleteOwnAccount(): Promise<void> {
  const { error } = await supabase.rpc('delete_own_account');
  if (error) throw error;
}

/** Puts her into the plans that everybody gets; answers how many were new. */
export async function requestAutoEnrollments(): Promise<number> {
  const { data, error } = await supabase.rpc('ensure_auto_enrollments');
  return error ? 0 : Number(data);
}
