/** Still to come. */
export const BenefitsTab = () => null;
