export { PlanRoute as default } from '@/features/plans/PlanRoute';
