import type { ReactElement } from 'react';
import type { ScrollViewProps } from 'react-native';

export type LongListProps<Row> = Pick<ScrollViewProps, 'refreshControl' | 'contentContainerStyle'> & {
  rows: Row[];
  keyOf: (row: Row) => string;
  /** Gives the same component for the same row, in a `memo`. */
  renderRow: (row: Row, index: number) => ReactElement;
  header: ReactElement;
  /** In place of the rows when there are none. */
  empty: ReactElement;
};
