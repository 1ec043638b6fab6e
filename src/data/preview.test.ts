import { afterEach, expect, test, vi } from 'vitest';
import { showError } from '@/platform/toast';
import { useAccount } from './account';
import { queryClient } from './cache';
import { qk } from './keys';
import { endPreview, guardPreviewWrite, PREVIEW_WRITE_MESSAGE, previewKey, readPreview, startPreview } from './preview';

vi.mock('@/platform/toast', () => ({ showError: vi.fn() }));

const data = { label: 'Nowe konto', activePrograms: [], history: [], userRewards: [] };
const signIn = (userId: string | null) => useAccount.setState({ userId });
const cachedKeys = () =>
  queryClient
    .getQueryCache()
    .getAll()
    .map(({ queryKey }) => queryKey);

afterEach(() => {
  endPreview();
  queryClient.clear();
  signIn(null);
});

test('a preview belongs to the user who started it', () => {
  expect(startPreview(data)).toBe(false);
  signIn('ola');
  expect(startPreview(data)).toBe(true);
  signIn('ewa');
  expect(readPreview()).toBeNull();
  expect(guardPreviewWrite).not.toThrow();
  signIn('ola');
  expect(readPreview()?.label).toBe('Nowe konto');
});

test('a new preview and the end of one take their data along, and her own are read again', () => {
  signIn('ola');
  queryClient.setQueryData(qk.activePrograms(), []);
  const cachePreview = () => {
    startPreview(data);
    const preview = readPreview();
    if (preview) queryClient.setQueryData(previewKey(preview, qk.activePrograms()), []);
    return preview?.token ?? 0;
  };
  const first = cachePreview();
  const second = cachePreview();
  expect(second).toBeGreaterThan(first);
  expect(cachedKeys()).toEqual([qk.activePrograms(), ['dev-preview', second, 'active-programs']]);
  endPreview();
  expect(cachedKeys()).toEqual([qk.activePrograms()]);
  expect(queryClient.getQueryState(qk.activePrograms())?.isInvalidated).toBe(true);
});

test('a write in a preview fails and says why a moment later', () => {
  vi.useFakeTimers();
  signIn('ola');
  startPreview(data);
  expect(guardPreviewWrite).toThrow('preview_read_only');
  expect(showError).not.toHaveBeenCalled();
  vi.runAllTimers();
  vi.useRealTimers();
  expect(showError).toHaveBeenCalledExactlyOnceWith(PREVIEW_WRITE_MESSAGE);
});
