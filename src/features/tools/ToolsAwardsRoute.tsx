/** Still to come. */
export const ToolsAwardsRoute = () => null;
