export { StartRoute as default } from '@/features/auth/StartRoute';
