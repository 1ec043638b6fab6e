import type { ReactElement } from 'react';
import type { ScrollViewProps } from 'react-native';

export type LongListProps<Row> = Pick<ScrollViewProps, 'refreshControl' | 'contentContainerStyle'> & {
  rows: Row[];
  keyOf: (row: Row) => string;
  /** Called again for every row when the list renders. So the component of a row should be wrapped in `memo`. */
  renderRow: (row: Row, index: number) => ReactElement;
  header: ReactElement;
  /** Shown when there are no rows. */
  empty: ReactElement;
};
