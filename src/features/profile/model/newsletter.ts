/** `unknown` means that the app could not load whether the user is subscribed. */
export type NewsletterState = 'loading' | 'unknown' | 'off' | 'saving' | 'on';

/** `consent` is the user's consent to the newsletter: undefined while it is loading, null when loading has failed. */
export function newsletterState(consent: boolean | null | undefined, saving = false): NewsletterState {
  if (consent) return 'on';
  if (saving) return 'saving';
  if (consent === false) return 'off';
  return consent === null ? 'unknown' : 'loading';
}
