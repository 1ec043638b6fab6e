import { PlansTab } from '@/features/plans/PlansTab';
import { DeferredTab } from '@/shell/DeferredTab';

export default function Route() {
  return (
    <DeferredTab>
      <PlansTab />
    </DeferredTab>
  );
}
