import { readUserId } from '@/data/account';
import { queryClient } from '@/data/cache';
import { qk } from '@/data/keys';
import { OS_VERSION } from '@/platform/build';
import {
  markExperimentConverted,
  markExperimentOutcome,
  markExperimentReasked,
  markExperimentSeen,
  markExperimentShown,
  markExperimentSoftAsk,
  PUSH_PERMISSION_EXPERIMENT,
  type SoftAskResult,
} from './api';
import type { ExperimentRecord } from './model/experiment';

export const experimentQueryKey = qk.experiment(PUSH_PERMISSION_EXPERIMENT);

export const getCachedExperiment = () => queryClient.getQueryData<ExperimentRecord>(experimentQueryKey);

type ExperimentChanges = Partial<ExperimentRecord>;

/**
 * Writes changes to the server, and then to the query cache. Errors are ignored, because they don't affect the user.
 */
async function saveExperimentChanges(
  writeToServer: (userId: string, record: ExperimentRecord) => Promise<ExperimentChanges>,
): Promise<void> {
  const userId = readUserId();
  const cachedRecord = getCachedExperiment();
  if (!userId || !cachedRecord) return;
  const changes = await writeToServer(userId, cachedRecord).catch((): ExperimentChanges => ({}));
  if (readUserId() !== userId) return;
  queryClient.setQueryData<ExperimentRecord>(
    experimentQueryKey,
    (latestRecord) => latestRecord && { ...latestRecord, ...changes },
  );
}

const getCurrentIsoTime = () => new Date().toISOString();

export const markShown = (trigger: string, isReask: boolean) =>
  saveExperimentChanges(async (userId, record) => {
    if (isReask) {
      const reaskCount = record.reaskCount + 1;
      await markExperimentReasked(userId, reaskCount);
      return { reaskCount };
    }
    await markExperimentShown(userId, { trigger, platform: 'android', osVersion: OS_VERSION });
    return { shownAt: record.shownAt ?? getCurrentIsoTime(), shownTrigger: record.shownTrigger ?? trigger };
  });

export const markSoftAsk = (result: SoftAskResult) =>
  saveExperimentChanges(async (userId) => {
    await markExperimentSoftAsk(userId, result);
    return {};
  });

export const markOsResult = (granted: boolean) =>
  saveExperimentChanges(async (userId, record) => {
    const permissionResult = granted ? 'granted' : 'denied';
    if (!record.outcome) await markExperimentOutcome(userId, permissionResult, permissionResult);
    const outcome = record.outcome ?? permissionResult;
    if (!granted || record.convertedAt) return { outcome };
    await markExperimentConverted(userId);
    return { outcome, convertedAt: getCurrentIsoTime() };
  });

const markPromptOutcome = (outcome: 'dismissed' | 'already_granted') =>
  saveExperimentChanges(async (userId, record) => {
    if (record.outcome) return {};
    await markExperimentOutcome(userId, outcome);
    return { outcome };
  });

export const markDismissed = () => markPromptOutcome('dismissed');
export const markAlreadyGranted = () => markPromptOutcome('already_granted');

export const markSeen = () =>
  saveExperimentChanges(async (userId, record) => {
    if (record.seenAt) return {};
    await markExperimentSeen(userId);
    return { seenAt: getCurrentIsoTime() };
  });
