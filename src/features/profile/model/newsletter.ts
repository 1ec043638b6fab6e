/** `unknown` means that the status of the subscription could not be loaded. */
export type NewsletterState = 'loading' | 'unknown' | 'off' | 'saving' | 'on';

/** `consent` is undefined while it is loading, and null when it could not be loaded. */
export function newsletterState(consent: boolean | null | undefined, saving = false): NewsletterState {
  if (consent) return 'on';
  if (saving) return 'saving';
  if (consent === false) return 'off';
  return consent === null ? 'unknown' : 'loading';
}
