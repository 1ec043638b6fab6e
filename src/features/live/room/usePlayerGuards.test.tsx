import { onlineManager } from '@tanstack/react-query';
import { act, cleanup, renderHook } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { usePlayerGuards } from './usePlayerGuards';

const app = vi.hoisted(() => ({ state: 'active', change: (_state: string) => {} }));
vi.mock('@/platform/useAppState', () => ({
  useAppState: () => app.state,
  onAppState: (listener: typeof app.change) => {
    app.change = listener;
    return () => {};
  },
}));

const video = { restart: vi.fn(), nudge: vi.fn() };
const isStreamOver = vi.fn(async () => false);
const onAutoRetry = vi.fn();

function watch() {
  const room = { sourceKey: 'a', videoRef: { current: video }, active: true, paused: false };
  const startsAt = new Date(0).toISOString();
  const hook = renderHook(
    (props: typeof room) => usePlayerGuards({ ...props, startsAt, isStreamOver, onAutoRetry, onRestart: () => {} }),
    { initialProps: room },
  );
  return {
    hook,
    view: () => hook.result.current.view,
    become: (change: Partial<typeof room>) => hook.rerender({ ...room, ...change }),
    hear: (...states: ('loading' | 'waiting' | 'playing' | 'buffering' | 'ended')[]) =>
      act(async () => {
        for (const state of states) hook.result.current.events.onStatus(state);
      }),
  };
}
const wait = (seconds: number) => act(() => vi.advanceTimersByTimeAsync(seconds * 1000));

beforeEach(() => {
  vi.useFakeTimers({ now: 1000 });
  vi.clearAllMocks();
});
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

test('a stall is nudged once and then ends in a fresh player', async () => {
  const { hear } = watch();
  await hear('loading', 'waiting', 'playing', 'buffering');
  await wait(18);
  expect([video.nudge, video.restart].map(({ mock }) => mock.calls.length)).toEqual([1, 0]);
  await wait(12);
  expect([video.nudge, video.restart].map(({ mock }) => mock.calls.length)).toEqual([1, 1]);
});

test('news from before her pause does not end it, and nothing starts the stream behind her back', async () => {
  const { hear, become } = watch();
  await hear('loading', 'waiting', 'playing');
  become({ paused: true });
  await hear('playing', 'waiting');
  await wait(600);
  expect(video.nudge).not.toHaveBeenCalled();
});

test('an end that is none is tried again, ever later, and at once when she comes back', async () => {
  const { hear, view } = watch();
  await hear('loading', 'playing', 'ended');
  expect(view().screen).toBe('interrupted');
  await wait(10);
  expect(onAutoRetry).toHaveBeenCalledTimes(1);
  await wait(19);
  expect(onAutoRetry).toHaveBeenCalledTimes(1);
  await wait(1);
  expect(onAutoRetry).toHaveBeenCalledTimes(2);
  await act(async () => app.change('active'));
  expect(onAutoRetry).toHaveBeenCalledTimes(3);
});

test('after minutes without a network the stream is tried again as soon as it returns', async () => {
  const { hear } = watch();
  await hear('loading', 'playing', 'ended');
  await wait(600);
  const { length } = onAutoRetry.mock.calls;
  await act(async () => {
    onlineManager.setOnline(false);
    onlineManager.setOnline(true);
  });
  expect(onAutoRetry).toHaveBeenCalledTimes(length + 1);
});

test('another video begins anew, whatever is still asked about the last one', async () => {
  let answer = (_isOver: boolean) => {};
  isStreamOver.mockReturnValueOnce(
    new Promise((resolve) => {
      answer = resolve;
    }),
  );
  const { hear, view, become } = watch();
  await hear('loading', 'playing', 'ended');
  become({ sourceKey: 'b' });
  expect(view()).toMatchObject({ status: 'loading', pictureShown: false });
  await hear('loading', 'playing', 'ended');
  await act(async () => answer(true));
  expect(view().screen).toBe('interrupted');
});
