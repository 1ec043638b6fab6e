export { useHasPendingFinale } from './useHasPendingFinale';
export { useLiveRemindersOn } from './useLiveRemindersOn';
