export { BenefitsTab as default } from '@/features/benefits/BenefitsTab';
