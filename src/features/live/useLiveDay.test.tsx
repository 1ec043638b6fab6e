import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { act, renderHook } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { loadLiveDay } from './liveDayCache';
import { useLiveDay } from './useLiveDay';

vi.mock('./liveDayCache', () => ({ loadLiveDay: vi.fn() }));
const loadLiveDayMock = vi.mocked(loadLiveDay);

const MINUTE_MS = 60_000;
const START_MS = Date.parse('2027-03-05T17:00:00.000Z');
const planCopy = {
  id: '5',
  dayType: 'live' as const,
  startsAt: new Date(START_MS).toISOString(),
  liveDurationMinutes: 60,
};
const liveDay = { ...planCopy, updatedAt: 'x' };

const renderLiveDay = (placeholder?: typeof planCopy) =>
  renderHook(() => useLiveDay('5', { placeholder }), {
    wrapper: ({ children }) => <QueryClientProvider client={new QueryClient()}>{children}</QueryClientProvider>,
  }).result;
const advanceMinutes = (minutes: number) => act(() => vi.advanceTimersByTimeAsync(minutes * MINUTE_MS));

beforeEach(() => {
  vi.useFakeTimers({ now: START_MS - 20 * MINUTE_MS });
  loadLiveDayMock.mockReset();
});
afterEach(() => vi.useRealTimers());

it('polls the day from the opening of the live room until the end of the live training', async () => {
  loadLiveDayMock.mockResolvedValue(liveDay);
  const result = renderLiveDay(planCopy);
  expect(result.current).toMatchObject({ data: planCopy, isPlaceholderData: true, dataUpdatedAt: 0 });
  await advanceMinutes(4.9);
  expect(loadLiveDayMock).toHaveBeenCalledTimes(1);
  await advanceMinutes(0.2); // The live room opens.
  await advanceMinutes(75);
  const requestCount = loadLiveDayMock.mock.calls.length;
  expect(requestCount).toBeGreaterThan(90);
  await advanceMinutes(60);
  expect(loadLiveDayMock).toHaveBeenCalledTimes(requestCount);
});

it('retries automatically after a failed request when no data is cached', async () => {
  loadLiveDayMock.mockRejectedValue(new Error('dead line'));
  const result = renderLiveDay();
  await advanceMinutes(0.2);
  expect(result.current.data).toBeUndefined();
  loadLiveDayMock.mockResolvedValue(liveDay);
  await advanceMinutes(1);
  expect(result.current.data).toEqual(liveDay);
});

it('stops polling when the day was deleted', async () => {
  vi.setSystemTime(START_MS);
  loadLiveDayMock.mockResolvedValue(null);
  const result = renderLiveDay(planCopy);
  await advanceMinutes(10);
  expect(result.current.data).toBeNull();
  expect(loadLiveDayMock).toHaveBeenCalledTimes(1);
});
