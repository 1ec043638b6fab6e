import type { HostInstance, ScrollView } from 'react-native';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { revealOffset, screenScroll } from './reveal';

test.each([
  [10, undefined, 0],
  [100.6, undefined, 77],
  [100, 40, 60],
])('a point at %s with room %s is seen at offset %s', (y, room, offset) => {
  expect(revealOffset(y, room)).toBe(offset);
});

const scrollTo = vi.fn();
const at = (y: number) => (done: (x: number, y: number, width: number, height: number) => void) => done(0, y, 360, 500);
const content = {
  view: { current: { scrollTo, getNativeScrollRef: () => ({ measureInWindow: at(60) }) } as unknown as ScrollView },
  offset: { current: 200 },
  animated: true,
};

function problem() {
  const target = document.body.appendChild(document.createElement('div'));
  return Object.assign(target, { measureInWindow: at(400) }) as unknown as HTMLElement & HostInstance;
}

beforeEach(() => {
  vi.useFakeTimers();
  scrollTo.mockClear();
});
afterEach(() => {
  vi.useRealTimers();
  document.body.replaceChildren();
});

test('a problem is scrolled to, then gets the focus', () => {
  const target = problem();
  screenScroll(content).revealProblem(target);
  vi.advanceTimersByTime(59);
  expect(scrollTo).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  expect(scrollTo).toHaveBeenCalledWith({ y: 200 + 400 - 60 - 24, animated: true });
  vi.advanceTimersByTime(350);
  expect(document.activeElement).toBe(target);
});

test('the keyboard goes first, and the problem is revealed once', () => {
  const field = document.body.appendChild(document.createElement('input'));
  field.focus();
  screenScroll(content).revealProblem(problem());
  expect(document.activeElement).not.toBe(field);
  vi.advanceTimersByTime(2000);
  expect(scrollTo).toHaveBeenCalledTimes(1);
});

test('a kept keyboard keeps its field', () => {
  const target = problem();
  const field = target.appendChild(document.createElement('input'));
  field.focus();
  screenScroll(content).revealProblem(target, { keepKeyboard: true });
  vi.advanceTimersByTime(2000);
  expect(scrollTo).toHaveBeenCalledWith({ y: 200 + 400 - 60 - 40, animated: true });
  expect(document.activeElement).toBe(field);
});
