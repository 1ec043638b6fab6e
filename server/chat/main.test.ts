import { execFile } from 'node:child_process';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { promisify } from 'node:util';
import { expect, test } from 'vitest';

test('the chat server exits with an error message if the backend rejects its key', async () => {
  const rejectingBackend = createServer((_, response) => response.writeHead(401).end('{"message":"Invalid API key"}'));
  await new Promise<void>((resolve) => rejectingBackend.listen(0, '127.0.0.1', resolve));
  const { port } = rejectingBackend.address() as AddressInfo;
  const env = { ...process.env, BACKEND_URL: `http://127.0.0.1:${port}`, SERVICE_KEY: 'old', PORT: '0' };
  const chatServerProcess = promisify(execFile)(
    'node',
    ['--import', './scripts/typescript.mjs', 'server/chat/main.ts'],
    { env },
  );
  await expect(chatServerProcess).rejects.toMatchObject({
    code: 1,
    stderr: expect.stringContaining('Invalid API key'),
  });
  rejectingBackend.close();
});
