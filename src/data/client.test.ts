import { afterEach, expect, test, vi } from 'vitest';
import { READ_LIMIT_MS } from './cache';
import { supabase } from './client';

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test('calls on a dead line end, or a phone would have none left when the line is back', async () => {
  vi.useFakeTimers();
  const open = new Set<string>();
  vi.stubGlobal('fetch', (address: string, { signal }: { signal: AbortSignal }) => {
    const name = address.split(/[/?]/).find((part) => part.startsWith('my_')) ?? '';
    open.add(name);
    return new Promise((_, reject) => {
      signal.addEventListener('abort', () => {
        open.delete(name);
        reject(signal.reason);
      });
    });
  });
  const calls = [
    supabase.from('my_table').select(),
    supabase.rpc('my_procedure'),
    supabase.functions.invoke('my_function'),
  ];
  const answers = Promise.all(calls.map((call) => call.then(({ error }) => error)));
  await vi.advanceTimersByTimeAsync(READ_LIMIT_MS - 1);
  expect(open).toEqual(new Set(['my_table', 'my_procedure', 'my_function']));
  await vi.advanceTimersByTimeAsync(1);
  expect(open).toEqual(new Set(['my_procedure', 'my_function']));
  await vi.advanceTimersByTimeAsync(20_000);
  expect(open).toEqual(new Set());
  for (const error of await answers) expect(error).toBeTruthy();
});
