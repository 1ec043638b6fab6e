import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { act, renderHook } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { loadLiveDay } from './liveDayCache';
import { useLiveDay } from './useLiveDay';

vi.mock('./liveDayCache', () => ({ loadLiveDay: vi.fn() }));
const load = vi.mocked(loadLiveDay);

const MINUTE = 60_000;
const START = Date.parse('2027-03-05T17:00:00.000Z');
const planCopy = {
  id: '5',
  dayType: 'live' as const,
  startsAt: new Date(START).toISOString(),
  liveDurationMinutes: 60,
};
const day = { ...planCopy, updatedAt: 'x' };

const open = (placeholder?: typeof planCopy) =>
  renderHook(() => useLiveDay('5', { placeholder }), {
    wrapper: ({ children }) => <QueryClientProvider client={new QueryClient()}>{children}</QueryClientProvider>,
  }).result;
const advanceMinutes = (minutes: number) => act(() => vi.advanceTimersByTimeAsync(minutes * MINUTE));

beforeEach(() => {
  vi.useFakeTimers({ now: START - 20 * MINUTE });
  load.mockReset();
});
afterEach(() => vi.useRealTimers());

it('polls the day from the opening of the room until the end', async () => {
  load.mockResolvedValue(day);
  const result = open(planCopy);
  expect(result.current).toMatchObject({ data: planCopy, isPlaceholderData: true, dataUpdatedAt: 0 });
  await advanceMinutes(4.9);
  expect(load).toHaveBeenCalledTimes(1);
  await advanceMinutes(0.2); // The room opens.
  await advanceMinutes(75);
  const requestCount = load.mock.calls.length;
  expect(requestCount).toBeGreaterThan(90);
  await advanceMinutes(60);
  expect(load).toHaveBeenCalledTimes(requestCount);
});

it('retries automatically after a failed request when no data is cached', async () => {
  load.mockRejectedValue(new Error('dead line'));
  const result = open();
  await advanceMinutes(0.2);
  expect(result.current.data).toBeUndefined();
  load.mockResolvedValue(day);
  await advanceMinutes(1);
  expect(result.current.data).toEqual(day);
});

it('stops polling when the day was deleted', async () => {
  vi.setSystemTime(START);
  load.mockResolvedValue(null);
  const result = open(planCopy);
  await advanceMinutes(10);
  expect(result.current.data).toBeNull();
  expect(load).toHaveBeenCalledTimes(1);
});
