import type { ReactElement } from 'react';
import type { ScrollViewProps } from 'react-native';

export type LongListProps<Row> = Pick<ScrollViewProps, 'refreshControl' | 'contentContainerStyle'> & {
  rows: Row[];
  keyOf: (row: Row) => string;
  /** Called for every row each time the list renders. So wrap the component of a row in `memo`. */
  renderRow: (row: Row, index: number) => ReactElement;
  header: ReactElement;
  /** Shown when there are no rows. */
  empty: ReactElement;
};
