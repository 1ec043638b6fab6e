import { Fragment, useEffect, useRef, useState } from 'react';
import { ScrollView } from 'react-native';
import type { LongListProps } from './longListProps';

const FIRST_ROWS = 5;
const MORE_ROWS = 3;
/** Rows are ready this far below the screen. */
const AHEAD = '2000px';

/** Between two frames while she scrolls; soon in any case, since such a moment may never come. */
const whenIdle = (run: () => void) =>
  'requestIdleCallback' in globalThis ? requestIdleCallback(run, { timeout: 150 }) : setTimeout(run);

/** Rows come as she nears them and then stay: the browser itself paints only those in sight. */
export function LongList<Row>({ rows, keyOf, renderRow, header, empty, ...rest }: LongListProps<Row>) {
  const [drawn, setDrawn] = useState(FIRST_ROWS);
  const end = useRef<HTMLDivElement>(null);
  const hasMore = drawn < rows.length;

  // A new observer tells at once whether the end is still near, so that additions follow each other as long as it is.
  useEffect(() => {
    if (!hasMore || !end.current) return;
    const addMore = () => setDrawn(drawn + MORE_ROWS);
    const observer = new IntersectionObserver(([entry]) => entry?.isIntersecting && whenIdle(addMore), {
      root: end.current.parentElement?.parentElement,
      rootMargin: `0px 0px ${AHEAD}`,
    });
    observer.observe(end.current);
    return () => observer.disconnect();
  }, [hasMore, drawn]);

  return (
    <ScrollView showsVerticalScrollIndicator={false} {...rest}>
      {header}
      {rows.length === 0 && empty}
      {rows.slice(0, drawn).map((row, index) => (
        <Fragment key={keyOf(row)}>{renderRow(row, index)}</Fragment>
      ))}
      {hasMore && <div ref={end} />}
    </ScrollView>
  );
}
