export { PlanTile } from './components/PlanTile';
export { ProgramActivatedModal } from './components/ProgramActivatedModal';
export { RewardClaimedModal } from './components/RewardClaimedModal';
export { openDay, openPlan } from './openPlan';
export { PlanLoading } from './PlanLoading';
