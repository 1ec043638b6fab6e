import { type ChatMessage, HISTORY_SIZE } from './protocol';

/** The first place whose id is not below this one. The list rises by id. */
function lowerBound(messages: ChatMessage[], id: number): number {
  let low = 0;
  let high = messages.length;
  while (low < high) {
    const middle = Math.floor((low + high) / 2);
    if ((messages[middle]?.id ?? id) < id) low = middle + 1;
    else high = middle;
  }
  return low;
}

export function findById(messages: ChatMessage[], id: number): ChatMessage | undefined {
  const message = messages[lowerBound(messages, id)];
  return message?.id === id ? message : undefined;
}

/** Mostly at the end; one with the same id is replaced. */
export function upsert(messages: ChatMessage[], message: ChatMessage): ChatMessage[] {
  const place = lowerBound(messages, message.id);
  const next = messages[place]?.id === message.id ? place + 1 : place;
  return [...messages.slice(0, place), message, ...messages.slice(next)];
}

export const newest = (messages: ChatMessage[]): ChatMessage[] =>
  messages.length > HISTORY_SIZE ? messages.slice(-HISTORY_SIZE) : messages;
