import { expect, test, vi } from 'vitest';
import * as secureStore from '@/platform/secureStore';
import { removeStoredSession, supabaseStorage } from './sessionStorage';

vi.mock('@/platform/secureStore');
const broken = () => Promise.reject(new Error('no room'));

test('a session lives until the next start where the phone cannot write, and a removed one is gone', async () => {
  vi.mocked(secureStore.getSecret).mockResolvedValue('old');
  vi.mocked(secureStore.setSecret).mockImplementation(broken);
  vi.mocked(secureStore.removeSecret).mockImplementation(broken);
  await supabaseStorage.setItem('k', 'new');
  expect(await supabaseStorage.getItem('k')).toBe('new');
  await removeStoredSession('k');
  expect(await supabaseStorage.getItem('k')).toBeNull();
  vi.mocked(secureStore.setSecret).mockResolvedValue();
  await supabaseStorage.setItem('k', 'old');
  vi.mocked(secureStore.getSecret).mockImplementation(broken);
  expect(await supabaseStorage.getItem('k')).toBeNull();
});
