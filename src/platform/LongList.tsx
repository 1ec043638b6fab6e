import { FlatList } from 'react-native';
import type { LongListProps } from './longListProps';

/**
 * A list of many rows, which can have different heights. Only the rows near the visible part of the list are kept in
 * memory.
 */
export const LongList = <Row,>({ rows, keyOf, renderRow, header, empty, ...scrollViewProps }: LongListProps<Row>) => (
  <FlatList
    data={rows}
    renderItem={({ item, index }) => renderRow(item, index)}
    keyExtractor={keyOf}
    initialNumToRender={5}
    maxToRenderPerBatch={3}
    windowSize={5}
    showsVerticalScrollIndicator={false}
    ListHeaderComponent={header}
    ListEmptyComponent={empty}
    {...scrollViewProps}
  />
);
