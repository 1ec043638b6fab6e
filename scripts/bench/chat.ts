// Measures how fast the chat delivers messages when many clients are connected to one room. Everything runs locally:
// node --import ./scripts/typescript.mjs scripts/bench/chat.ts [--phones 2000]
import { spawn } from 'node:child_process';
import { randomUUID } from 'node:crypto';
import { setTimeout as delay } from 'node:timers/promises';
import { parseArgs } from 'node:util';
import { serve } from '@hono/node-server';
import WebSocket from 'ws';
import { startBackend } from '../../server/backend.ts';
import { signToken } from '../../server/token.ts';
import { backoffDelay, byeDelay } from '../../src/features/chat/model/delays.ts';
import { encodeClientFrame, parseServerFrame } from '../../src/features/chat/model/protocol.ts';
import { BACKEND_ARGS, findFreePort } from '../tools.mjs';

const { values: commandLineOptions } = parseArgs({ options: { phones: { type: 'string', default: '2000' } } });
const CLIENT_COUNT = Number(commandLineOptions.phones);
const MESSAGES_PER_SECOND = 20;
const DURATION_SECONDS = 15;
const LIVE_TRAINING_ID = '702'; // The id of a sample live training that starts in ten minutes.

const chatPort = (await findFreePort()) as number;
const backendPort = (await findFreePort()) as number;
const backendUrl = `http://127.0.0.1:${backendPort}`;
const backend = await startBackend({ url: backendUrl });
const backendServer = serve({ port: backendPort, hostname: '127.0.0.1', fetch: (request) => backend.fetch(request) });

// Creates the users and their sessions directly in the database, because signing in needs a code for each user.
const chatUsers = Array.from({ length: CLIENT_COUNT }, () => ({ id: randomUUID(), session: randomUUID() }));
const usersQueryParams = [JSON.stringify(chatUsers)];
const fromUsersSql = 'from jsonb_to_recordset($1) as p (id uuid, session uuid)';
await backend.database.query(
  `insert into auth.users (id, email) select id, id || '@melvora.test' ${fromUsersSql}`,
  usersQueryParams,
);
await backend.database.query(
  `insert into auth.sessions (id, user_id) select session, id ${fromUsersSql}`,
  usersQueryParams,
);

async function startChatServer() {
  const chatServerEnv = {
    BACKEND_URL: backendUrl,
    SERVICE_KEY: backend.serviceKey,
    JWT_SECRET: backend.jwtSecret,
    PORT: String(chatPort),
  };
  const chatServerArgs = [...BACKEND_ARGS.slice(0, -1), 'server/chat/main.ts'];
  const serverProcess = spawn(process.execPath, chatServerArgs, {
    env: { ...process.env, ...chatServerEnv },
    stdio: ['ignore', 'pipe', 'inherit'],
  });
  await new Promise((resolve) => serverProcess.stdout.once('data', resolve));
  return serverProcess;
}

const formatSeconds = (ms: number) => `${(ms / 1000).toFixed(2)} s`;
const deliveryTimesMs: number[] = [];
let joinedCount = 0;
let isFinished = false;
let handleAllJoined = () => {};
const waitUntilAllJoined = () =>
  new Promise<void>((resolve) => {
    handleAllJoined = resolve;
  });

/** Behaves like the chat of the app: it joins the room, receives messages, and reconnects after a lost connection. */
class ChatClient {
  private socket!: WebSocket;
  private attempt = 0;
  private readonly token: string;

  constructor({ id, session }: (typeof chatUsers)[number]) {
    const expiresAtSeconds = Math.floor(Date.now() / 1000) + 3600;
    this.token = signToken({ sub: id, session_id: session, exp: expiresAtSeconds }, backend.jwtSecret);
    setTimeout(() => this.open(), Math.random() * 1000);
  }

  private open() {
    let hasJoined = false;
    let reconnectDelayMs: number | null = null;
    this.socket = new WebSocket(`ws://127.0.0.1:${chatPort}/v1/ws`);
    this.socket.on('error', () => {}); // A `close` event follows, which starts the next attempt.
    this.socket.on('open', () => {
      this.socket.send(encodeClientFrame({ t: 'hello', v: 1, token: this.token, app: 'bench' }));
      this.socket.send(encodeClientFrame({ t: 'join', room: LIVE_TRAINING_ID }));
    });
    this.socket.on('message', (data) => {
      const frame = parseServerFrame(String(data));
      switch (frame?.t) {
        case 'joined':
          hasJoined = true;
          this.attempt = 0;
          joinedCount += 1;
          if (joinedCount === CLIENT_COUNT) handleAllJoined();
          break;
        case 'batch':
          // The text of each message is the time when it was sent.
          for (const { text } of frame.add ?? []) deliveryTimesMs.push(Date.now() - Number(text));
          break;
        case 'bye':
          reconnectDelayMs = byeDelay(frame.retryInMs);
          break;
        case 'error':
          console.log(frame.code);
          break;
      }
    });
    this.socket.on('close', () => {
      if (hasJoined) joinedCount -= 1;
      if (reconnectDelayMs === null) this.attempt += 1;
      if (!isFinished) setTimeout(() => this.open(), reconnectDelayMs ?? backoffDelay(this.attempt));
    });
  }

  say = () =>
    this.socket.send(
      encodeClientFrame({ t: 'send', room: LIVE_TRAINING_ID, cid: randomUUID(), text: String(Date.now()) }),
    );
  leave = () => this.socket.terminate();
}

let chatServer = await startChatServer();
const joinStartedAt = Date.now();
const allJoinedPromise = waitUntilAllJoined();
const clients = chatUsers.map((user) => new ChatClient(user));
await allJoinedPromise;
console.log(`${CLIENT_COUNT} clients joined within ${formatSeconds(Date.now() - joinStartedAt)}`);

for (let messageIndex = 0; messageIndex < DURATION_SECONDS * MESSAGES_PER_SECOND; messageIndex += 1) {
  clients[messageIndex % CLIENT_COUNT]?.say();
  await delay(1000 / MESSAGES_PER_SECOND);
}
await delay(1000);
deliveryTimesMs.sort((one, other) => one - other);
const getPercentile = (fraction: number) =>
  formatSeconds(deliveryTimesMs[Math.floor((deliveryTimesMs.length - 1) * fraction)] ?? 0);
const expectedDeliveryCount = DURATION_SECONDS * MESSAGES_PER_SECOND * CLIENT_COUNT;
console.log(
  `Delivery time with ${MESSAGES_PER_SECOND} messages per second: median ${getPercentile(0.5)}, 99 % ${getPercentile(0.99)}, maximum ${getPercentile(1)}`,
);
console.log(`${deliveryTimesMs.length} of ${expectedDeliveryCount} messages were delivered`);

const allRejoinedPromise = waitUntilAllJoined();
const restartStartedAt = Date.now();
const serverExitPromise = new Promise((resolve) => chatServer.once('exit', resolve));
chatServer.kill('SIGTERM');
await serverExitPromise;
chatServer = await startChatServer();
const serverReadyAt = Date.now();
await allRejoinedPromise;
console.log(
  `After a restart of the chat server, all clients joined again within ${formatSeconds(Date.now() - restartStartedAt)}, ${formatSeconds(Date.now() - serverReadyAt)} after the server was ready`,
);

isFinished = true;
for (const client of clients) client.leave();
chatServer.kill('SIGTERM');
backendServer.close();
await backend.close();
process.exit();
