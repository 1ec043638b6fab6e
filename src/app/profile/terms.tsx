export { TermsRoute as default } from '@/features/profile/TermsRoute';
