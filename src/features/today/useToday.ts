import { useIsRestoring } from '@tanstack/react-query';
import { useMemo, useState } from 'react';
import terrace from '@/assets/images/team/melvora-taras.jpg';
import { useActivePrograms, useProgramHistory } from '@/data/planRuns';
import { usePrograms } from '@/data/programs';
import { useIsOnline } from '@/data/useIsOnline';
import { hasProgress } from '@/features/progress/model/stats';
import { dayStreak } from '@/features/progress/model/streak';
import { buildDashboard } from './model/dashboard';
import { buildToday } from './model/today';

/** All that Today shows, from her plans and her history; the catalogue is read only when she has no plan. */
export function useToday(now: number) {
  const restoring = useIsRestoring();
  const active = useActivePrograms();
  const { data: history, refetch: refetchHistory } = useProgramHistory();
  const runs = active.data;

  const own = useMemo(
    () => buildToday({ activePrograms: runs ?? [], now, history, fallbackCover: terrace }),
    [runs, now, history],
  );
  const needsCatalog = !restoring && runs !== undefined && own.card.kind === 'noPlan';
  const catalog = usePrograms({ enabled: needsCatalog });
  const plans = needsCatalog ? catalog.data : undefined;
  const today = useMemo(
    () =>
      plans ? buildToday({ activePrograms: runs ?? [], now, history, catalog: plans, fallbackCover: terrace }) : own,
    [plans, runs, now, history, own],
  );

  const challengePlanId = today.targets.challenge?.programId;
  const dashboard = useMemo(
    () => buildDashboard(runs ?? [], now, challengePlanId, history),
    [runs, now, challengePlanId, history],
  );
  const streak = useMemo(() => dayStreak(history ?? [], now), [history, now]);

  const isOnline = useIsOnline();
  const [refreshing, setRefreshing] = useState(false);
  const refresh = async () => {
    setRefreshing(true);
    await Promise.allSettled([active.refetch(), refetchHistory(), needsCatalog && catalog.refetch()]);
    setRefreshing(false);
  };

  return {
    runs: runs ?? [],
    today,
    /** Nothing may be said about her plans before they have been read once. */
    known: runs !== undefined,
    dashboard,
    streak,
    hasProgress: hasProgress(history),
    loading: restoring || active.isLoading || (needsCatalog && catalog.isLoading),
    offline: active.isError || !isOnline,
    catalogError: needsCatalog && catalog.isError,
    // Without network the reading goes on until it is back; she need not watch it.
    refreshing: refreshing && isOnline,
    refresh,
  };
}
