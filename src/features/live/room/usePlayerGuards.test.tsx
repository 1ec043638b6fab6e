import { onlineManager } from '@tanstack/react-query';
import { act, cleanup, renderHook } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { usePlayerGuards } from './usePlayerGuards';

const mockApp = vi.hoisted(() => ({ state: 'active', change: (_state: string) => {} }));
vi.mock('@/platform/useAppState', () => ({
  useAppState: () => mockApp.state,
  addAppStateListener: (listener: typeof mockApp.change) => {
    mockApp.change = listener;
    return () => {};
  },
}));

const mockVideo = { restart: vi.fn(), nudge: vi.fn() };
const isStreamOver = vi.fn(async () => false);
const onAutoRetry = vi.fn();

function renderGuards() {
  const guardProps = { sourceKey: 'a', videoRef: { current: mockVideo }, active: true, paused: false };
  const startsAt = new Date(0).toISOString();
  const hook = renderHook(
    (props: typeof guardProps) =>
      usePlayerGuards({ ...props, startsAt, isStreamOver, onAutoRetry, onRestart: () => {} }),
    { initialProps: guardProps },
  );
  return {
    hook,
    view: () => hook.result.current.view,
    changeProps: (change: Partial<typeof guardProps>) => hook.rerender({ ...guardProps, ...change }),
    reportStatuses: (...states: ('loading' | 'waiting' | 'playing' | 'buffering' | 'ended')[]) =>
      act(async () => {
        for (const state of states) hook.result.current.playerEventHandlers.onStatus(state);
      }),
  };
}
const advanceSeconds = (seconds: number) => act(() => vi.advanceTimersByTimeAsync(seconds * 1000));

beforeEach(() => {
  vi.useFakeTimers({ now: 1000 });
  vi.clearAllMocks();
});
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

test('seeks to the live edge once when the stream stalls, and then replaces the player', async () => {
  const { reportStatuses } = renderGuards();
  await reportStatuses('loading', 'waiting', 'playing', 'buffering');
  await advanceSeconds(18);
  expect([mockVideo.nudge, mockVideo.restart].map(({ mock }) => mock.calls.length)).toEqual([1, 0]);
  await advanceSeconds(12);
  expect([mockVideo.nudge, mockVideo.restart].map(({ mock }) => mock.calls.length)).toEqual([1, 1]);
});

test('ignores a playing event from before the pause, and does not start the stream during the pause', async () => {
  const { reportStatuses, changeProps } = renderGuards();
  await reportStatuses('loading', 'waiting', 'playing');
  changeProps({ paused: true });
  await reportStatuses('playing', 'waiting');
  await advanceSeconds(600);
  expect(mockVideo.nudge).not.toHaveBeenCalled();
});

test('retries an interrupted stream with increasing delays, and immediately when the app returns', async () => {
  const { reportStatuses, view } = renderGuards();
  await reportStatuses('loading', 'playing', 'ended');
  expect(view().screen).toBe('interrupted');
  await advanceSeconds(10);
  expect(onAutoRetry).toHaveBeenCalledTimes(1);
  await advanceSeconds(19);
  expect(onAutoRetry).toHaveBeenCalledTimes(1);
  await advanceSeconds(1);
  expect(onAutoRetry).toHaveBeenCalledTimes(2);
  await act(async () => mockApp.change('active'));
  expect(onAutoRetry).toHaveBeenCalledTimes(3);
});

test('retries immediately when the device is online again after several minutes', async () => {
  const { reportStatuses } = renderGuards();
  await reportStatuses('loading', 'playing', 'ended');
  await advanceSeconds(600);
  const { length } = onAutoRetry.mock.calls;
  await act(async () => {
    onlineManager.setOnline(false);
    onlineManager.setOnline(true);
  });
  expect(onAutoRetry).toHaveBeenCalledTimes(length + 1);
});

test('resets the state for another video, and ignores the pending end check of the previous one', async () => {
  let resolveEndCheck = (_isOver: boolean) => {};
  isStreamOver.mockReturnValueOnce(
    new Promise((resolve) => {
      resolveEndCheck = resolve;
    }),
  );
  const { reportStatuses, view, changeProps } = renderGuards();
  await reportStatuses('loading', 'playing', 'ended');
  changeProps({ sourceKey: 'b' });
  expect(view()).toMatchObject({ status: 'loading', pictureShown: false });
  await reportStatuses('loading', 'playing', 'ended');
  await act(async () => resolveEndCheck(true));
  expect(view().screen).toBe('interrupted');
});
