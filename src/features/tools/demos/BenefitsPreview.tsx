/** Still to come. */
export const BenefitsPreview = () => null;
