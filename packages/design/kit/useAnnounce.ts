import { useEffect, useRef } from 'react';
import { announce } from './device/screenReader';

type Text = string | null | undefined;

/** Whether a changed text is worth reading out loud. */
export const shouldAnnounce = (previous: Text, next: Text): next is string => !!next?.trim() && next !== previous;

/** Reads a status text to the screen reader whenever it changes. */
export function useAnnounce(text: Text): void {
  const previous = useRef<Text>(null);
  useEffect(() => {
    if (shouldAnnounce(previous.current, text)) announce(text);
    previous.current = text;
  }, [text]);
}
