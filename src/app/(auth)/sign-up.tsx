export { SignUpRoute as default } from '@/features/auth/SignUpRoute';
