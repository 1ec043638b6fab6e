export { PlanDaysRoute as default } from '@/features/plans/PlanDaysRoute';
