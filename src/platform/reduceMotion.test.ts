import { act, renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { setReduceMotionOverride, subscribeReduceMotionOverride, useReduceMotion } from './reduceMotion';

const testerTools = vi.hoisted(() => ({ on: true }));
vi.mock('./build', () => ({ devToolsEnabled: () => testerTools.on }));

test('the override replaces the setting of the device only in builds with tester tools', async () => {
  const { result } = renderHook(useReduceMotion);
  await act(async () => {});
  const listener = vi.fn();
  const stop = subscribeReduceMotionOverride(listener);
  const setOverride = (value: boolean | null) => act(() => setReduceMotionOverride(value));

  setOverride(true);
  setOverride(true);
  expect([result.current, listener.mock.calls.length]).toEqual([true, 1]);
  setOverride(null);
  expect([result.current, listener.mock.calls.length]).toEqual([false, 2]);
  testerTools.on = false;
  setOverride(true);
  expect([result.current, listener.mock.calls.length]).toEqual([false, 2]);
  stop();
});
