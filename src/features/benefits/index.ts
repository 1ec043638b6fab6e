export { BenefitsScreen } from './BenefitsScreen';
export { BenefitSheet } from './components/BenefitSheet';
export { copyText } from './copyText';
export { benefitsCopy } from './model/copy';
