import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { act, renderHook } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { loadLiveDay } from './liveDayCache';
import { useLiveDay } from './useLiveDay';

vi.mock('./liveDayCache', () => ({ loadLiveDay: vi.fn() }));
const load = vi.mocked(loadLiveDay);

const MINUTE = 60_000;
const START = Date.parse('2027-03-05T17:00:00.000Z');
const catalogueCopy = {
  id: '5',
  dayType: 'live' as const,
  startsAt: new Date(START).toISOString(),
  liveDurationMinutes: 60,
};
const day = { ...catalogueCopy, updatedAt: 'x' };

const open = (placeholder?: typeof catalogueCopy) =>
  renderHook(() => useLiveDay('5', { placeholder }), {
    wrapper: ({ children }) => <QueryClientProvider client={new QueryClient()}>{children}</QueryClientProvider>,
  }).result;
const wait = (minutes: number) => act(() => vi.advanceTimersByTimeAsync(minutes * MINUTE));

beforeEach(() => {
  vi.useFakeTimers({ now: START - 20 * MINUTE });
  load.mockReset();
});
afterEach(() => vi.useRealTimers());

it('reads the day again and again from when the room opens to the end', async () => {
  load.mockResolvedValue(day);
  const result = open(catalogueCopy);
  expect(result.current).toMatchObject({ data: catalogueCopy, isPlaceholderData: true, dataUpdatedAt: 0 });
  await wait(4.9);
  expect(load).toHaveBeenCalledTimes(1);
  await wait(0.2); // the room opens
  await wait(75);
  const reads = load.mock.calls.length;
  expect(reads).toBeGreaterThan(90);
  await wait(60);
  expect(load).toHaveBeenCalledTimes(reads);
});

it('comes by itself when the line does, although nothing was known of it', async () => {
  load.mockRejectedValue(new Error('dead line'));
  const result = open();
  await wait(0.2);
  expect(result.current.data).toBeUndefined();
  load.mockResolvedValue(day);
  await wait(1);
  expect(result.current.data).toEqual(day);
});

it('asks no more for a day that was deleted', async () => {
  vi.setSystemTime(START);
  load.mockResolvedValue(null);
  const result = open(catalogueCopy);
  await wait(10);
  expect(result.current.data).toBeNull();
  expect(load).toHaveBeenCalledTimes(1);
});
