import { afterEach, expect, test, vi } from 'vitest';
import { showError } from '@/platform/toast';
import { useUserIdStore } from './account';
import { queryClient } from './cache';
import { qk } from './keys';
import { endPreview, guardPreviewWrite, PREVIEW_WRITE_MESSAGE, previewKey, readPreview, startPreview } from './preview';

vi.mock('@/platform/toast', () => ({ showError: vi.fn() }));

const previewData = { label: 'Nowe konto', activePrograms: [], history: [], userRewards: [] };
const signIn = (userId: string | null) => useUserIdStore.setState({ userId });
const getCachedKeys = () =>
  queryClient
    .getQueryCache()
    .getAll()
    .map(({ queryKey }) => queryKey);

afterEach(() => {
  endPreview();
  queryClient.clear();
  signIn(null);
});

test('only the user who started a preview sees it', () => {
  expect(startPreview(previewData)).toBe(false);
  signIn('ola');
  expect(startPreview(previewData)).toBe(true);
  signIn('ewa');
  expect(readPreview()).toBeNull();
  expect(guardPreviewWrite).not.toThrow();
  signIn('ola');
  expect(readPreview()?.label).toBe('Nowe konto');
});

test('removes the data of a preview when it ends or another preview starts, and then refetches the real data', () => {
  signIn('ola');
  queryClient.setQueryData(qk.activePrograms(), []);
  const startPreviewWithData = () => {
    startPreview(previewData);
    const preview = readPreview();
    if (preview) queryClient.setQueryData(previewKey(preview, qk.activePrograms()), []);
    return preview?.token ?? 0;
  };
  const firstToken = startPreviewWithData();
  const secondToken = startPreviewWithData();
  expect(secondToken).toBeGreaterThan(firstToken);
  expect(getCachedKeys()).toEqual([qk.activePrograms(), ['dev-preview', secondToken, 'active-programs']]);
  endPreview();
  expect(getCachedKeys()).toEqual([qk.activePrograms()]);
  expect(queryClient.getQueryState(qk.activePrograms())?.isInvalidated).toBe(true);
});

test('throws an error when the user changes something during a preview, and shows a message a moment later', () => {
  vi.useFakeTimers();
  signIn('ola');
  startPreview(previewData);
  expect(guardPreviewWrite).toThrow('preview_read_only');
  expect(showError).not.toHaveBeenCalled();
  vi.runAllTimers();
  vi.useRealTimers();
  expect(showError).toHaveBeenCalledExactlyOnceWith(PREVIEW_WRITE_MESSAGE);
});
