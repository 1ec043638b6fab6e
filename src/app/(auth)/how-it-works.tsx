export { HowItWorksRoute as default } from '@/features/auth/HowItWorksRoute';
