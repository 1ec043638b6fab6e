/** `unknown`: the service did not answer. */
export type NewsletterState = 'loading' | 'unknown' | 'off' | 'saving' | 'on';

export function newsletterState(consent: boolean | null | undefined, saving = false): NewsletterState {
  if (consent) return 'on';
  if (saving) return 'saving';
  if (consent === false) return 'off';
  return consent === null ? 'unknown' : 'loading';
}
