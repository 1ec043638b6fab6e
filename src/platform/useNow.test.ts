import { act, renderHook } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { useNow } from './useNow';

let appState = 'active';
let notifyAppStateListener = (_state: string) => {};
vi.mock('./useAppState', () => ({
  readAppState: () => appState,
  addAppStateListener: (listener: typeof notifyAppStateListener) => {
    notifyAppStateListener = listener;
    return () => {};
  },
}));

const setAppState = (newState: string) =>
  act(() => {
    appState = newState;
    notifyAppStateListener(newState);
  });
const advanceTime = (ms: number) => act(() => vi.advanceTimersByTime(ms));

beforeEach(() => {
  vi.useFakeTimers({ now: 0 });
});
afterEach(() => vi.useRealTimers());

test('does not update in the background, and updates immediately when the app returns', () => {
  const { result } = renderHook(() => useNow(1000));
  advanceTime(1500);
  expect(result.current).toBe(1000);
  setAppState('background');
  advanceTime(5000);
  expect(result.current).toBe(1000);
  setAppState('active');
  expect(result.current).toBe(6500);
  advanceTime(1000);
  expect(result.current).toBe(7500);
});

test('starts to update when the app comes to the foreground after it was started in the background', () => {
  appState = 'background';
  const { result } = renderHook(() => useNow(1000));
  advanceTime(5000);
  expect(result.current).toBe(0);
  setAppState('active');
  expect(result.current).toBe(5000);
});
