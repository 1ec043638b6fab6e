import { useNow } from '@/platform/useNow';

const RESEND_WAIT_S = 60;

/** Seconds until another code may be asked for. */
export function useResendIn(sentAt: number): number {
  const now = useNow(1000);
  // Up to a second passes between the sending and the next look at the clock.
  const waited = Math.max(0, Math.floor((now - sentAt) / 1000));
  return Math.max(0, RESEND_WAIT_S - waited);
}
