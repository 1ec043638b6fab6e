import { execFile, spawn } from 'node:child_process';
import { once } from 'node:events';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { promisify } from 'node:util';
import { expect, onTestFinished, test } from 'vitest';
import { findFreePort } from '../../scripts/tools.mjs';

const CHAT_SERVER_ARGS = ['--import', './scripts/typescript.mjs', 'server/chat/main.ts'];

/** Starts a backend that responds to every request with its `status`. Returns the environment of its chat server. */
async function startBackend(backend: { status: number }) {
  const backendServer = createServer((_, response) =>
    response.writeHead(backend.status).end('{"message":"Invalid API key"}'),
  );
  await once(backendServer.listen(0, '127.0.0.1'), 'listening');
  onTestFinished(() => void backendServer.close());
  const { port } = backendServer.address() as AddressInfo;
  return { ...process.env, BACKEND_URL: `http://127.0.0.1:${port}`, SERVICE_KEY: 'old', PORT: '0' };
}

test('the chat server exits with an error message if the backend rejects its key', async () => {
  const env = await startBackend({ status: 401 });
  await expect(promisify(execFile)('node', CHAT_SERVER_ARGS, { env })).rejects.toMatchObject({
    code: 1,
    stderr: expect.stringContaining('Invalid API key'),
  });
});

test('while the backend is down, monitoring gets an error, but the health check succeeds', async () => {
  const backend = { status: 503 };
  const PORT = String(await findFreePort());
  const chatServerProcess = spawn('node', CHAT_SERVER_ARGS, { env: { ...(await startBackend(backend)), PORT } });
  onTestFinished(() => void chatServerProcess.kill());
  await once(chatServerProcess.stdout, 'data'); // The server prints a line when it is ready.
  const fetchStatus = async (path: string) => (await fetch(`http://127.0.0.1:${PORT}${path}`)).status;

  expect([await fetchStatus('/'), await fetchStatus('/backend')]).toEqual([200, 503]);
  backend.status = 200;
  expect(await fetchStatus('/backend')).toBe(200);
});
