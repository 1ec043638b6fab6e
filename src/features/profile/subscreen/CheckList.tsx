import { CheckIcon } from '@melvoras/design/kit/icons';
import { color, size } from '@melvoras/design/tokens';
import { MarkedLines } from './MarkedLines';

type Props = { items: string[]; big?: boolean };

export const CheckList = ({ items, big = false }: Props) => (
  <MarkedLines
    lines={items}
    mark={<CheckIcon size={big ? 28 : size.icon} color={color.success.fg} strokeWidth={3} />}
    big={big}
  />
);
