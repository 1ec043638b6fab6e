import { useNow } from '@/platform/useNow';

const RESEND_DELAY_SECONDS = 60;

/** Returns the seconds until the user can request another code. */
export function useResendCountdown(sentAt: number): number {
  const now = useNow(1000);
  const secondsLeft = RESEND_DELAY_SECONDS - Math.floor((now - sentAt) / 1000);
  // `now` can be one second old, so one extra second may seem to be left. If it is more, the clock was set back.
  if (secondsLeft > RESEND_DELAY_SECONDS + 1) return 0;
  return Math.min(Math.max(0, secondsLeft), RESEND_DELAY_SECONDS);
}
