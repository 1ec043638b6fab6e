import { useNow } from '@/platform/useNow';

const RESEND_DELAY_SECONDS = 60;

/** Returns how many seconds the user has to wait before they can request another code. */
export function useResendCountdown(sentAt: number): number {
  const now = useNow(1000);
  const secondsLeft = RESEND_DELAY_SECONDS - Math.floor((now - sentAt) / 1000);
  // `now` can be up to one second old, so there may seem to be one extra second left. If there is more, the device's
  // clock was set back.
  if (secondsLeft > RESEND_DELAY_SECONDS + 1) return 0;
  return Math.min(Math.max(0, secondsLeft), RESEND_DELAY_SECONDS);
}
