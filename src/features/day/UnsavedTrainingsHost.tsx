import { onlineManager, useIsRestoring } from '@tanstack/react-query';
import { router, usePathname, useSegments } from 'expo-router';
import { useEffect, useState } from 'react';
import { readUserId, useAccount } from '@/data/account';
import { COMPLETION_FAILED_MESSAGE } from '@/data/errors';
import { backgroundFinaleTarget } from '@/features/plans/model/finale';
import { isRoute } from '@/navigation/predicates';
import { showError } from '@/platform/toast';
import { readUnsaved } from './unsavedTrainings';
import { useCompleteTraining } from './useCompleteTraining';

/** Saves the trainings that were still on the phone when the application was closed. */
export function UnsavedTrainingsHost() {
  const userId = useAccount((state) => state.userId);
  return userId && <UnsavedTrainings key={userId} userId={userId} />;
}

function UnsavedTrainings({ userId }: { userId: string }) {
  const complete = useCompleteTraining('background');
  // The plans of last time come back first, or they would hide what is saved here.
  const restoring = useIsRestoring();
  // A celebration saves its own training, and shows how that goes.
  const celebrating = isRoute('bravo', usePathname());
  /** One of them was the last of its plan. */
  const [finale, setFinale] = useState<ReturnType<typeof backgroundFinaleTarget>>();

  useEffect(() => {
    if (restoring || celebrating) return;
    const send = async () => {
      if (!onlineManager.isOnline()) return;
      for (const training of await readUnsaved(userId)) {
        if (readUserId() !== userId) return;
        const result = await complete(training);
        if (result.status === 'failed') {
          if (!result.retry) showError(COMPLETION_FAILED_MESSAGE);
        } else if (result.programCompleted) {
          setFinale(backgroundFinaleTarget(training.programId, result.claimedReward ?? undefined));
        }
      }
    };
    send();
    return onlineManager.subscribe(send);
  }, [userId, restoring, celebrating, complete]);

  // Nothing that she is doing is interrupted.
  const onTab = useSegments()[0] === '(tabs)';
  useEffect(() => {
    if (!finale || !onTab) return;
    setFinale(undefined);
    router.push(finale);
  }, [finale, onTab]);

  return null;
}
