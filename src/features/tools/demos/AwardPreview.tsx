/** Still to come. */
export const AwardPreview = () => null;
