import { RefreshControl } from 'react-native';

type Props = { refreshing: boolean; onRefresh: () => void; color?: string };

/** Given to a scroll view as its `refreshControl`, which also hands it properties of its own. */
export const PullToRefresh = ({ color, ...props }: Props) => (
  <RefreshControl {...props} colors={color ? [color] : undefined} tintColor={color} />
);
