import { isNearBottom, type Scroll } from './presentation';
import type { ChatMessage } from './protocol';

const below = ({ contentSize, contentOffset, layoutMeasurement }: Scroll) =>
  contentSize.height - contentOffset.y - layoutMeasurement.height;

/**
 * Whether the list keeps to its end after a scroll. Only she can lead it away from there: then more lies below than
 * before, although neither the list nor its frame has changed.
 */
export function followsEnd(follows: boolean, before: Scroll | null, now: Scroll): boolean {
  if (isNearBottom(now)) return true;
  const isSame =
    before?.contentSize.height === now.contentSize.height &&
    before.layoutMeasurement.height === now.layoutMeasurement.height;
  return follows && !(isSame && below(now) > below(before));
}

/** At least so many messages are drawn, and at most twice as many while the list keeps to its end. */
const ROWS = 30;
/** So many more come when she reads further up. */
const MORE_ROWS = 20;

export const drawnFrom = (messages: ChatMessage[], first: number) => messages.filter(({ id }) => id >= first);

const lastOnes = (messages: ChatMessage[], count: number) => (messages.at(-count) ?? messages[0])?.id ?? 0;

/** The id of the first message to draw. Those before it take neither time nor memory. */
export function firstDrawn(messages: ChatMessage[], first: number, follows: boolean): number {
  const { length } = drawnFrom(messages, first);
  return length < ROWS || (follows && length > 2 * ROWS) ? lastOnes(messages, ROWS) : first;
}

export const firstDrawnAbove = (messages: ChatMessage[], first: number): number =>
  lastOnes(messages, drawnFrom(messages, first).length + MORE_ROWS);
