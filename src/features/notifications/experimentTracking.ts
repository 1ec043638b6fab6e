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

export const experimentKey = qk.experiment(PUSH_PERMISSION_EXPERIMENT);

export const getCachedExperiment = () => queryClient.getQueryData<ExperimentRecord>(experimentKey);

type Changes = Partial<ExperimentRecord>;

/** Saves a change on the server, and then in the cache. Errors are ignored, because they don't affect the user. */
async function saveChanges(write: (userId: string, row: ExperimentRecord) => Promise<Changes>): Promise<void> {
  const userId = readUserId();
  const row = getCachedExperiment();
  if (!userId || !row) return;
  const changes = await write(userId, row).catch((): Changes => ({}));
  if (readUserId() !== userId) return;
  queryClient.setQueryData<ExperimentRecord>(experimentKey, (newest) => newest && { ...newest, ...changes });
}

const getTimestamp = () => new Date().toISOString();

export const markShown = (trigger: string, isReask: boolean) =>
  saveChanges(async (userId, row) => {
    if (isReask) {
      const reaskCount = row.reaskCount + 1;
      await markExperimentReasked(userId, reaskCount);
      return { reaskCount };
    }
    await markExperimentShown(userId, { trigger, platform: 'android', osVersion: OS_VERSION });
    return { shownAt: row.shownAt ?? getTimestamp(), shownTrigger: row.shownTrigger ?? trigger };
  });

export const markSoftAsk = (result: SoftAskResult) =>
  saveChanges(async (userId) => {
    await markExperimentSoftAsk(userId, result);
    return {};
  });

export const markOsResult = (granted: boolean) =>
  saveChanges(async (userId, row) => {
    const answer = granted ? 'granted' : 'denied';
    if (!row.outcome) await markExperimentOutcome(userId, answer, answer);
    const outcome = row.outcome ?? answer;
    if (!granted || row.convertedAt) return { outcome };
    await markExperimentConverted(userId);
    return { outcome, convertedAt: getTimestamp() };
  });

const markOutcome = (outcome: 'dismissed' | 'already_granted') =>
  saveChanges(async (userId, row) => {
    if (row.outcome) return {};
    await markExperimentOutcome(userId, outcome);
    return { outcome };
  });

export const markDismissed = () => markOutcome('dismissed');
export const markAlreadyGranted = () => markOutcome('already_granted');

export const markSeen = () =>
  saveChanges(async (userId, row) => {
    if (row.seenAt) return {};
    await markExperimentSeen(userId);
    return { seenAt: getTimestamp() };
  });
