import { PlansTab } from '@/features/plans/PlansTab';
import { BehindTab } from '@/shell/BehindTab';

export default function Route() {
  return (
    <BehindTab>
      <PlansTab />
    </BehindTab>
  );
}
