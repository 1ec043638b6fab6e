export { PlansTab as default } from '@/features/plans/PlansTab';
