export type Edge = 'first' | 'last';

/** What the pager reports while it scrolls: the page at the left edge and the share of it that is gone. */
export type Scroll = { position: number; offset: number };

/** The share of a page to pull past an edge before it is said that there is nothing beyond. */
export const EDGE_PULL = 0.06;
const RELEASE = 0.01;

function pastEdge({ position, offset, count }: Scroll & { count: number }): { edge: Edge | null; by: number } {
  if (count <= 0) return { edge: null, by: 0 };
  if (position < 0) return { edge: 'first', by: 1 - offset };
  if (position >= count - 1) return { edge: 'last', by: position - (count - 1) + offset };
  return { edge: null, by: 0 };
}

/** Each pull past an edge says its notice once; `shown` is the edge already said in this pull. */
export function nextEdgeNotice(shown: Edge | null, scroll: Scroll & { count: number }) {
  const { edge, by } = pastEdge(scroll);
  if (!edge || by < RELEASE) return { shown: null, say: null };
  return by >= EDGE_PULL && edge !== shown ? { shown: edge, say: edge } : { shown, say: null };
}
