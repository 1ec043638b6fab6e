export { TodayTab as default } from '@/features/today/TodayTab';
