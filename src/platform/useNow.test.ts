import { act, renderHook } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { useNow } from './useNow';

let state = 'active';
let notifyListener = (_state: string) => {};
vi.mock('./useAppState', () => ({
  readAppState: () => state,
  onAppStateChange: (listener: typeof notifyListener) => {
    notifyListener = listener;
    return () => {};
  },
}));

const setAppState = (next: string) =>
  act(() => {
    state = next;
    notifyListener(next);
  });
const wait = (ms: number) => act(() => vi.advanceTimersByTime(ms));

beforeEach(() => {
  vi.useFakeTimers({ now: 0 });
});
afterEach(() => vi.useRealTimers());

test('does not update in the background, and updates immediately when the app returns', () => {
  const { result } = renderHook(() => useNow(1000));
  wait(1500);
  expect(result.current).toBe(1000);
  setAppState('background');
  wait(5000);
  expect(result.current).toBe(1000);
  setAppState('active');
  expect(result.current).toBe(6500);
  wait(1000);
  expect(result.current).toBe(7500);
});

test('starts to update when an app that was opened in the background comes to the foreground', () => {
  state = 'background';
  const { result } = renderHook(() => useNow(1000));
  wait(5000);
  expect(result.current).toBe(0);
  setAppState('active');
  expect(result.current).toBe(5000);
});
