import { CheckIcon } from '@melvoras/design/kit/icons';
import { color, size } from '@melvoras/design/tokens';
import { BulletList } from './BulletList';

type CheckListProps = { items: string[]; big?: boolean };

export const CheckList = ({ items, big = false }: CheckListProps) => (
  <BulletList
    lines={items}
    mark={<CheckIcon size={big ? 28 : size.icon} color={color.success.fg} strokeWidth={3} />}
    big={big}
  />
);
