export { ToolsAwardsRoute } from '@/features/tools/ToolsAwardsRoute';
export { ToolsRoute } from '@/features/tools/ToolsRoute';
