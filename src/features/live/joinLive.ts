import { showError } from '@/platform/toast';

export type JoinLiveRequest = {
  trainingId: string;
  startsAt: string;
  knownLiveEndedAt?: string;
  knownLiveDurationMinutes?: number;
  ignoreClock?: boolean;
};
export type JoinLiveResult = { status: 'opened' | 'failed' | 'too-early' | 'ended' };

export const JOIN_LIVE_FAILED_MESSAGE = 'Nie udało się otworzyć transmisji. Spróbuj ponownie.';

/** The live room is not built yet, so every attempt says that it failed. */
export async function joinLive(_request: JoinLiveRequest): Promise<JoinLiveResult> {
  showError(JOIN_LIVE_FAILED_MESSAGE);
  return { status: 'failed' };
}
