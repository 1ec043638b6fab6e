import { act, renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { setReduceMotionOverride, subscribeReduceMotionOverride, useReduceMotion } from './reduceMotion';

const mockTesterTools = vi.hoisted(() => ({ isEnabled: true }));
vi.mock('./build', () => ({ devToolsEnabled: () => mockTesterTools.isEnabled }));

test('the override takes precedence over the device setting, but only in builds with tester tools', async () => {
  const { result } = renderHook(useReduceMotion);
  await act(async () => {});
  const listener = vi.fn();
  const unsubscribe = subscribeReduceMotionOverride(listener);
  const setOverride = (value: boolean | null) => act(() => setReduceMotionOverride(value));

  setOverride(true);
  setOverride(true);
  expect([result.current, listener.mock.calls.length]).toEqual([true, 1]);
  setOverride(null);
  expect([result.current, listener.mock.calls.length]).toEqual([false, 2]);
  mockTesterTools.isEnabled = false;
  setOverride(true);
  expect([result.current, listener.mock.calls.length]).toEqual([false, 2]);
  unsubscribe();
});
