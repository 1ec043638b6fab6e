import { expect, test, vi } from 'vitest';
import { resolvePathInside } from './files.ts';

vi.mock('node:path', async (original) => (await original<typeof import('node:path')>()).win32);

test.each([
  ['films/1.mp4', 'C:\\app\\media\\films\\1.mp4'],
  ['../secrets', null],
])('on Windows, the path "%s" becomes %s', (path, file) => {
  expect(resolvePathInside('C:/app/media', path)).toBe(file);
});
