export { BenefitsScreen } from './BenefitsScreen';
export { BenefitSheet } from './components/BenefitSheet';
