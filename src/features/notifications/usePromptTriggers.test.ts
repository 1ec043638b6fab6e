import { useRegisterOpenSheet } from '@melvoras/design/kit/openSheets';
import { act, cleanup, renderHook } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { createTestRun } from './model/createTestRun';
import { useAutoSheetVisible } from './useAutoSheetVisible';
import { usePromptTriggers } from './usePromptTriggers';

const app = vi.hoisted(() => ({ path: '/', done: [] as string[], tryShowPrompt: vi.fn() }));
vi.mock('expo-router', () => ({ usePathname: () => app.path }));
vi.mock('@/data/planRuns', () => ({
  useActivePrograms: () => ({
    data: [{ ...createTestRun('1', '2027-01-05', [0, 0]), completedTrainingIds: app.done }],
  }),
}));
vi.mock('./useTryShowNotificationPrompt', () => ({ useTryShowNotificationPrompt: () => app.tryShowPrompt }));

const wait = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));

beforeEach(() => {
  vi.useFakeTimers();
  app.done = [];
  app.tryShowPrompt.mockClear();
});
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

function startTriggers() {
  const { rerender } = renderHook(usePromptTriggers);
  return (path: string, done = app.done) => {
    Object.assign(app, { path, done });
    rerender();
  };
}

it('shows the prompt after two seconds on the same plan or training', async () => {
  const goTo = startTriggers();
  goTo('/program/1');
  await wait(1900);
  goTo('/training/detail/11');
  await wait(1999);
  expect(app.tryShowPrompt).not.toHaveBeenCalled();
  await wait(1);
  expect(app.tryShowPrompt.mock.calls).toEqual([['moment']]);
});

it('shows the prompt after the first finished training, when the user has left the celebration', async () => {
  const goTo = startTriggers();
  goTo('/training/complete/11', ['11']);
  await wait(10_000);
  goTo('/training/live/12');
  await wait(10_000);
  expect(app.tryShowPrompt).not.toHaveBeenCalled();
  goTo('/');
  await wait(1199);
  expect(app.tryShowPrompt).not.toHaveBeenCalled();
  await wait(1);
  goTo('/', ['11', '12']);
  await wait(10_000);
  expect(app.tryShowPrompt).toHaveBeenCalledOnce();
});

it('shows an automatic sheet only when the screen may be interrupted and no other sheet is open', async () => {
  expect(renderHook(() => useAutoSheetVisible(true)).result.current).toBe(true);
  const sheet = renderHook(({ wanted, mayShow }) => useAutoSheetVisible(wanted, mayShow), {
    initialProps: { wanted: true, mayShow: false },
  });
  await wait(5000);
  expect(sheet.result.current).toBe(false);
  const otherSheet = renderHook(() => useRegisterOpenSheet(true));
  sheet.rerender({ wanted: true, mayShow: true });
  await wait(5000);
  expect(sheet.result.current).toBe(false);
  otherSheet.unmount();
  await wait(599);
  expect(sheet.result.current).toBe(false);
  await wait(1);
  expect(sheet.result.current).toBe(true);
  // The sheet itself now counts as open. It must stay visible.
  renderHook(() => useRegisterOpenSheet(true));
  await wait(5000);
  expect(sheet.result.current).toBe(true);
});
