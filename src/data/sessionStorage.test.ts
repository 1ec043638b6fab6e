import { expect, test, vi } from 'vitest';
import * as secureStore from '@/platform/secureStore';
import { removeStoredSession, supabaseStorage } from './sessionStorage';

vi.mock('@/platform/secureStore');
const failToSave = () => Promise.reject(new Error('no room'));

test('keeps changes in memory when the device can neither save nor delete', async () => {
  vi.mocked(secureStore.getSecret).mockResolvedValue('old');
  vi.mocked(secureStore.setSecret).mockImplementation(failToSave);
  vi.mocked(secureStore.removeSecret).mockImplementation(failToSave);
  await supabaseStorage.setItem('k', 'new');
  expect(await supabaseStorage.getItem('k')).toBe('new');
  await removeStoredSession('k');
  expect(await supabaseStorage.getItem('k')).toBeNull();
  vi.mocked(secureStore.setSecret).mockResolvedValue();
  await supabaseStorage.setItem('k', 'old');
  vi.mocked(secureStore.getSecret).mockImplementation(failToSave);
  expect(await supabaseStorage.getItem('k')).toBeNull();
});
