export { useRewardToastStore } from './useRewardToastStore';
