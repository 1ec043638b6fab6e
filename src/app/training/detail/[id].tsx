export { TrainingDetailScreen as default } from '@/features/day/DayRoute';
