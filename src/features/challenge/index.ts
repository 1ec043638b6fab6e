export { remindersEnabled } from './model/challengeState';
export { useChallengeStore } from './useChallengeStore';
export { useHasPendingFinale } from './useHasPendingFinale';
export { useLiveRemindersOn } from './useLiveRemindersOn';
