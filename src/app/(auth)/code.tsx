export { CodeRoute as default } from '@/features/auth/CodeRoute';
