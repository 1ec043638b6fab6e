export { PlanTile } from './components/PlanTile';
export { ProgramActivatedModal } from './components/ProgramActivatedModal';
export { openDay, openPlan } from './openPlan';
export { PlanLoading } from './PlanLoading';
export { useRewardToastStore } from './useRewardToastStore';
