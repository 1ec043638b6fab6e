import type { RefObject } from 'react';
import type { HostInstance, ScrollView } from 'react-native';
import { focusedField, hideKeyboard, keyboardFrame, onKeyboard } from './device/keyboard';
import { moveFocus } from './device/screenReader';

/** What stays free above a problem that was scrolled to. */
export const REVEAL_ROOM = 24;
/** What stays free above a field that she types in. */
export const REVEAL_FIELD_ROOM = 40;

/** The scroll offset that leaves `room` above a point of the content. */
export const revealOffset = (y: number, room = REVEAL_ROOM): number => Math.max(0, Math.round(y - room));

export type ScreenScrollApi = {
  /** Scrolls a problem into sight and moves the screen reader onto it; the keyboard goes first, unless it is kept. */
  revealProblem: (target: HostInstance | null | undefined, options?: { keepKeyboard?: boolean }) => void;
  /** Back to the beginning, for a screen that has something else to show now. */
  toTop: () => void;
};

/** The scrolling content of a screen. */
export type Content = { view: RefObject<ScrollView | null>; offset: RefObject<number>; animated: boolean };

const HIDE_MS = 600;
const SCROLL_WAIT_MS = 60;
const FOCUS_WAIT_MS = 350;

export const screenScroll = (content: Content): ScreenScrollApi => ({
  revealProblem(target, { keepKeyboard = false } = {}) {
    if (!target) return;
    const reveal = () =>
      setTimeout(() => {
        place(target, content, ({ top }) => {
          const y = revealOffset(content.offset.current + top, keepKeyboard ? REVEAL_FIELD_ROOM : REVEAL_ROOM);
          content.view.current?.scrollTo({ y, animated: content.animated });
        });
        setTimeout(() => moveFocus(target), FOCUS_WAIT_MS);
      }, SCROLL_WAIT_MS);
    if (keepKeyboard || !keyboardFrame()) reveal();
    else hideKeyboardFirst(reveal);
  },
  toTop: () => content.view.current?.scrollTo({ y: 0, animated: false }),
});

/** Brings the field that she types in above the keyboard. A field of another screen does not move this one. */
export function revealField(content: Content): void {
  const field = focusedField();
  if (!field || !content.view.current?.getNativeScrollRef()?.contains(field)) return;
  place(field, content, ({ top, height, visible }) => {
    const offset = content.offset.current;
    if (offset <= 0 && top + height <= visible) return;
    content.view.current?.scrollTo({ y: Math.max(0, offset + top - REVEAL_FIELD_ROOM), animated: content.animated });
  });
}

type Place = { top: number; height: number /** The height of the part of the content in sight. */; visible: number };

function place(view: HostInstance, content: Content, then: (place: Place) => void) {
  content.view.current?.getNativeScrollRef()?.measureInWindow((_x, scrollTop, _width, visible) => {
    view.measureInWindow((_left, top, _w, height) => then({ top: top - scrollTop, height, visible }));
  });
}

function hideKeyboardFirst(then: () => void) {
  const done = () => {
    stop();
    clearTimeout(timer);
    then();
  };
  const stop = onKeyboard((frame) => frame === null && done());
  const timer = setTimeout(done, HIDE_MS);
  hideKeyboard();
}
