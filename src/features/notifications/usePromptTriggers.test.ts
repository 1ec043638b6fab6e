import { useRegisterOpenSheet } from '@melvoras/design/kit/openSheets';
import { act, cleanup, renderHook } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { createTestPlanRun } from './model/createTestPlanRun';
import { useAutoSheetVisible } from './useAutoSheetVisible';
import { usePromptTriggers } from './usePromptTriggers';

const mockApp = vi.hoisted(() => ({ path: '/', done: [] as string[], tryShowPrompt: vi.fn() }));
vi.mock('expo-router', () => ({ usePathname: () => mockApp.path }));
vi.mock('@/data/planRuns', () => ({
  useActivePrograms: () => ({
    data: [{ ...createTestPlanRun('1', '2027-01-05', [0, 0]), completedTrainingIds: mockApp.done }],
  }),
}));
vi.mock('./useTryShowNotificationPrompt', () => ({ useTryShowNotificationPrompt: () => mockApp.tryShowPrompt }));

const advanceTime = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));

beforeEach(() => {
  vi.useFakeTimers();
  mockApp.done = [];
  mockApp.tryShowPrompt.mockClear();
});
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

function renderPromptTriggers() {
  const { rerender } = renderHook(usePromptTriggers);
  return (path: string, done = mockApp.done) => {
    Object.assign(mockApp, { path, done });
    rerender();
  };
}

it('shows the prompt after the user has looked at the same plan or training for two seconds', async () => {
  const goTo = renderPromptTriggers();
  goTo('/program/1');
  await advanceTime(1900);
  goTo('/training/detail/11');
  await advanceTime(1999);
  expect(mockApp.tryShowPrompt).not.toHaveBeenCalled();
  await advanceTime(1);
  expect(mockApp.tryShowPrompt.mock.calls).toEqual([['moment']]);
});

it('shows the prompt after the first finished training, once the user has left the celebration', async () => {
  const goTo = renderPromptTriggers();
  goTo('/training/complete/11', ['11']);
  await advanceTime(10_000);
  goTo('/training/live/12');
  await advanceTime(10_000);
  expect(mockApp.tryShowPrompt).not.toHaveBeenCalled();
  goTo('/');
  await advanceTime(1199);
  expect(mockApp.tryShowPrompt).not.toHaveBeenCalled();
  await advanceTime(1);
  goTo('/', ['11', '12']);
  await advanceTime(10_000);
  expect(mockApp.tryShowPrompt).toHaveBeenCalledOnce();
});

it('shows an automatic sheet only when the screen can be interrupted and no other sheet is open', async () => {
  expect(renderHook(() => useAutoSheetVisible(true)).result.current).toBe(true);
  const automaticSheet = renderHook(({ wanted, mayShow }) => useAutoSheetVisible(wanted, mayShow), {
    initialProps: { wanted: true, mayShow: false },
  });
  await advanceTime(5000);
  expect(automaticSheet.result.current).toBe(false);
  const otherSheet = renderHook(() => useRegisterOpenSheet(true));
  automaticSheet.rerender({ wanted: true, mayShow: true });
  await advanceTime(5000);
  expect(automaticSheet.result.current).toBe(false);
  otherSheet.unmount();
  await advanceTime(599);
  expect(automaticSheet.result.current).toBe(false);
  await advanceTime(1);
  expect(automaticSheet.result.current).toBe(true);
  // The sheet itself now counts as open. It must stay visible.
  renderHook(() => useRegisterOpenSheet(true));
  await advanceTime(5000);
  expect(automaticSheet.result.current).toBe(true);
});
