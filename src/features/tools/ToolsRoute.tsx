/** Still to come. */
export const ToolsRoute = () => null;
