export { PlanQuestionRoute as default } from '@/features/plans/PlanQuestionRoute';
