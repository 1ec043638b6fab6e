export { remindersEnabled } from './model/challengeState';
export { useChallengeStore } from './useChallengeStore';
export { useLiveRemindersOn } from './useLiveRemindersOn';
