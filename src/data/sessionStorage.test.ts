import { expect, test, vi } from 'vitest';
import * as secureStore from '@/platform/secureStore';
import { removeStoredSession, supabaseStorage } from './sessionStorage';

vi.mock('@/platform/secureStore');
const rejectStorageCall = () => Promise.reject(new Error('no room'));

test('keeps changes in memory when the device can neither save nor delete a value', async () => {
  vi.mocked(secureStore.getSecret).mockResolvedValue('old');
  vi.mocked(secureStore.setSecret).mockImplementation(rejectStorageCall);
  vi.mocked(secureStore.removeSecret).mockImplementation(rejectStorageCall);
  await supabaseStorage.setItem('k', 'new');
  expect(await supabaseStorage.getItem('k')).toBe('new');
  await removeStoredSession('k');
  expect(await supabaseStorage.getItem('k')).toBeNull();
  vi.mocked(secureStore.setSecret).mockResolvedValue();
  await supabaseStorage.setItem('k', 'old');
  vi.mocked(secureStore.getSecret).mockImplementation(rejectStorageCall);
  expect(await supabaseStorage.getItem('k')).toBeNull();
});
