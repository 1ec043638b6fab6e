import { act, renderHook } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { useNow } from './useNow';

let state = 'active';
let change = (_state: string) => {};
vi.mock('./useAppState', () => ({
  readAppState: () => state,
  onAppState: (listener: typeof change) => {
    change = listener;
    return () => {};
  },
}));

const turn = (next: string) =>
  act(() => {
    state = next;
    change(next);
  });
const wait = (ms: number) => act(() => vi.advanceTimersByTime(ms));

beforeEach(() => {
  vi.useFakeTimers({ now: 0 });
});
afterEach(() => vi.useRealTimers());

test('the clock stands still in the background and is right at once after it', () => {
  const { result } = renderHook(() => useNow(1000));
  wait(1500);
  expect(result.current).toBe(1000);
  turn('background');
  wait(5000);
  expect(result.current).toBe(1000);
  turn('active');
  expect(result.current).toBe(6500);
  wait(1000);
  expect(result.current).toBe(7500);
});

test('opened in the background it waits for the application', () => {
  state = 'background';
  const { result } = renderHook(() => useNow(1000));
  wait(5000);
  expect(result.current).toBe(0);
  turn('active');
  expect(result.current).toBe(5000);
});
