export { PlanCompleteRoute as default } from '@/features/plans/PlanCompleteRoute';
