import { act, renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { setReduceMotionOverride, subscribeReduceMotionOverride, useReduceMotion } from './reduceMotion';

const tools = vi.hoisted(() => ({ on: true }));
vi.mock('./build', () => ({ devToolsEnabled: () => tools.on }));

test('the makers can force either way, and only they', async () => {
  const { result } = renderHook(useReduceMotion);
  await act(async () => {});
  const listener = vi.fn();
  const stop = subscribeReduceMotionOverride(listener);
  const force = (value: boolean | null) => act(() => setReduceMotionOverride(value));

  force(true);
  force(true);
  expect([result.current, listener.mock.calls.length]).toEqual([true, 1]);
  force(null);
  expect([result.current, listener.mock.calls.length]).toEqual([false, 2]);
  tools.on = false;
  force(true);
  expect([result.current, listener.mock.calls.length]).toEqual([false, 2]);
  stop();
});
