import { queryClient } from '@/data/cache';
import { qk } from '@/data/keys';
import { useLiveDayStore } from '@/features/live';

/** Reads again what the makers' tools have changed on the server. */
export async function refreshAccountData({ historyReplaced = true } = {}): Promise<void> {
  if (historyReplaced) useLiveDayStore.getState().clearAll();
  const changed = [qk.activePrograms(), qk.userRewards(), qk.achievements(), qk.partnerBenefits()];
  await Promise.all(changed.map((queryKey) => queryClient.invalidateQueries({ queryKey })));
}
