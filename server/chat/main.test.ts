import { execFile } from 'node:child_process';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { promisify } from 'node:util';
import { expect, test } from 'vitest';

test('a chat whose key the backend refuses ends at once and says so', async () => {
  const backend = createServer((_, reply) => reply.writeHead(401).end('{"message":"Invalid API key"}'));
  await new Promise<void>((listening) => backend.listen(0, '127.0.0.1', listening));
  const { port } = backend.address() as AddressInfo;
  const env = { ...process.env, BACKEND_URL: `http://127.0.0.1:${port}`, SERVICE_KEY: 'old', PORT: '0' };
  const chat = promisify(execFile)('node', ['--import', './scripts/typescript.mjs', 'server/chat/main.ts'], { env });
  await expect(chat).rejects.toMatchObject({ code: 1, stderr: expect.stringContaining('Invalid API key') });
  backend.close();
});
