export { ActivePlanRoute as default } from '@/features/plans/ActivePlanRoute';
