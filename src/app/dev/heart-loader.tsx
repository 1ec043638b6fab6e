import { DemoScreen } from '@/shell/LazyScreen';

export default function Route() {
  return <DemoScreen name="HeartLoaderDemoScreen" />;
}
