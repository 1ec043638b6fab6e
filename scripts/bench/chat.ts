// Measures how fast the chat delivers messages when many clients are connected to one room. Everything runs locally:
// node --import ./scripts/typescript.mjs scripts/bench/chat.ts [--phones 2000]
import { spawn } from 'node:child_process';
import { randomUUID } from 'node:crypto';
import { parseArgs } from 'node:util';
import { serve } from '@hono/node-server';
import WebSocket from 'ws';
import { startBackend } from '../../server/backend.ts';
import { signToken } from '../../server/token.ts';
import { backoffDelay, byeDelay } from '../../src/features/chat/model/delays.ts';
import { encodeClientFrame, parseServerFrame } from '../../src/features/chat/model/protocol.ts';
import { BACKEND_ARGS, findFreePort } from '../tools.mjs';

const { values: options } = parseArgs({ options: { phones: { type: 'string', default: '2000' } } });
const CLIENT_COUNT = Number(options.phones);
const MESSAGES_PER_SECOND = 20;
const DURATION_SECONDS = 15;
const ROOM = '702'; // The id of a sample live training that starts in ten minutes.

const chatPort = (await findFreePort()) as number;
const backendPort = (await findFreePort()) as number;
const url = `http://127.0.0.1:${backendPort}`;
const backend = await startBackend({ url });
const backendServer = serve({ port: backendPort, hostname: '127.0.0.1', fetch: (request) => backend.fetch(request) });

// Creates the users and their sessions directly in the database, because signing in needs a code for each user.
const users = Array.from({ length: CLIENT_COUNT }, () => ({ id: randomUUID(), session: randomUUID() }));
const queryParams = [JSON.stringify(users)];
const fromUsers = 'from jsonb_to_recordset($1) as p (id uuid, session uuid)';
await backend.database.query(
  `insert into auth.users (id, email) select id, id || '@melvora.test' ${fromUsers}`,
  queryParams,
);
await backend.database.query(`insert into auth.sessions (id, user_id) select session, id ${fromUsers}`, queryParams);

async function startChatServer() {
  const env = {
    BACKEND_URL: url,
    SERVICE_KEY: backend.serviceKey,
    JWT_SECRET: backend.jwtSecret,
    PORT: String(chatPort),
  };
  const args = [...BACKEND_ARGS.slice(0, -1), 'server/chat/main.ts'];
  const server = spawn(process.execPath, args, {
    env: { ...process.env, ...env },
    stdio: ['ignore', 'pipe', 'inherit'],
  });
  await new Promise((ready) => server.stdout.once('data', ready));
  return server;
}

const formatSeconds = (ms: number) => `${(ms / 1000).toFixed(2)} s`;
const deliveryTimesMs: number[] = [];
let joinedCount = 0;
let handleAllJoined = () => {};
const waitUntilAllJoined = () =>
  new Promise<void>((done) => {
    handleAllJoined = done;
  });

/** Behaves like the chat of the app: it joins the room, receives messages, and reconnects after a lost connection. */
class ChatClient {
  private socket!: WebSocket;
  private attempt = 0;
  private readonly token: string;

  constructor({ id, session }: (typeof users)[number]) {
    const exp = Math.floor(Date.now() / 1000) + 3600;
    this.token = signToken({ sub: id, session_id: session, exp }, backend.jwtSecret);
    setTimeout(() => this.open(), Math.random() * 1000);
  }

  private open() {
    let hasJoined = false;
    let reconnectDelayMs: number | null = null;
    this.socket = new WebSocket(`ws://127.0.0.1:${chatPort}/v1/ws`);
    this.socket.on('error', () => {}); // A `close` event follows, which starts the next attempt.
    this.socket.on('open', () => {
      this.socket.send(encodeClientFrame({ t: 'hello', v: 1, token: this.token, app: 'bench' }));
      this.socket.send(encodeClientFrame({ t: 'join', room: ROOM }));
    });
    this.socket.on('message', (data) => {
      const frame = parseServerFrame(String(data));
      // The text of each message is the time when it was sent.
      if (frame?.t === 'batch') for (const { text } of frame.add ?? []) deliveryTimesMs.push(Date.now() - Number(text));
      if (frame?.t === 'bye') reconnectDelayMs = byeDelay(frame.retryInMs);
      if (frame?.t === 'error') console.log(frame.code);
      if (frame?.t !== 'joined') return;
      hasJoined = true;
      this.attempt = 0;
      joinedCount += 1;
      if (joinedCount === CLIENT_COUNT) handleAllJoined();
    });
    this.socket.on('close', () => {
      if (hasJoined) joinedCount -= 1;
      if (reconnectDelayMs === null) this.attempt += 1;
      if (!isFinished) setTimeout(() => this.open(), reconnectDelayMs ?? backoffDelay(this.attempt));
    });
  }

  say = () =>
    this.socket.send(encodeClientFrame({ t: 'send', room: ROOM, cid: randomUUID(), text: String(Date.now()) }));
  leave = () => this.socket.terminate();
}

let isFinished = false;
let chatServer = await startChatServer();
let startedAt = Date.now();
let allJoined = waitUntilAllJoined();
const clients = users.map((user) => new ChatClient(user));
await allJoined;
console.log(`${CLIENT_COUNT} clients joined within ${formatSeconds(Date.now() - startedAt)}`);

for (let messageIndex = 0; messageIndex < DURATION_SECONDS * MESSAGES_PER_SECOND; messageIndex += 1) {
  clients[messageIndex % CLIENT_COUNT]?.say();
  await new Promise((resolve) => setTimeout(resolve, 1000 / MESSAGES_PER_SECOND));
}
await new Promise((resolve) => setTimeout(resolve, 1000));
deliveryTimesMs.sort((one, other) => one - other);
const getPercentile = (fraction: number) =>
  formatSeconds(deliveryTimesMs[Math.floor((deliveryTimesMs.length - 1) * fraction)] ?? 0);
const expectedCount = DURATION_SECONDS * MESSAGES_PER_SECOND * CLIENT_COUNT;
console.log(
  `Delivery time with ${MESSAGES_PER_SECOND} messages per second: median ${getPercentile(0.5)}, 99 % ${getPercentile(0.99)}, maximum ${getPercentile(1)}`,
);
console.log(`${deliveryTimesMs.length} of ${expectedCount} messages were delivered`);

allJoined = waitUntilAllJoined();
startedAt = Date.now();
const serverExited = new Promise((done) => chatServer.once('exit', done));
chatServer.kill('SIGTERM');
await serverExited;
chatServer = await startChatServer();
const ready = Date.now();
await allJoined;
console.log(
  `After a restart of the chat server, all clients joined again within ${formatSeconds(Date.now() - startedAt)}, ${formatSeconds(Date.now() - ready)} after the server was ready`,
);

isFinished = true;
for (const client of clients) client.leave();
chatServer.kill('SIGTERM');
backendServer.close();
await backend.close();
process.exit();
