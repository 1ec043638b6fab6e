import { ToolScreen } from '@/shell/LazyScreen';

export default function Route() {
  return <ToolScreen name="ToolsRoute" />;
}
