// How the chat holds with a full room, on this machine alone:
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
import { BACKEND, freePort } from '../tools.mjs';

const { values } = parseArgs({ options: { phones: { type: 'string', default: '2000' } } });
const PHONES = Number(values.phones);
const MESSAGES_A_SECOND = 20;
const SECONDS = 15;
const ROOM = '702'; // the sample live that begins in ten minutes

const port = (await freePort()) as number;
const backendPort = (await freePort()) as number;
const url = `http://127.0.0.1:${backendPort}`;
const backend = await startBackend({ url });
const listener = serve({ port: backendPort, hostname: '127.0.0.1', fetch: (request) => backend.fetch(request) });

// accounts and sessions without their mails
const people = Array.from({ length: PHONES }, () => ({ id: randomUUID(), session: randomUUID() }));
const rows = [JSON.stringify(people)];
const each = 'from jsonb_to_recordset($1) as p (id uuid, session uuid)';
await backend.database.query(`insert into auth.users (id, email) select id, id || '@melvora.test' ${each}`, rows);
await backend.database.query(`insert into auth.sessions (id, user_id) select session, id ${each}`, rows);

async function startChat() {
  const env = { BACKEND_URL: url, SERVICE_KEY: backend.serviceKey, JWT_SECRET: backend.jwtSecret, PORT: String(port) };
  const args = [...BACKEND.slice(0, -1), 'server/chat/main.ts'];
  const started = spawn(process.execPath, args, {
    env: { ...process.env, ...env },
    stdio: ['ignore', 'pipe', 'inherit'],
  });
  await new Promise((ready) => started.stdout.once('data', ready));
  return started;
}

const seconds = (ms: number) => `${(ms / 1000).toFixed(2)} s`;
const delays: number[] = [];
let joined = 0;
let whenAllIn = () => {};
const allIn = () =>
  new Promise<void>((done) => {
    whenAllIn = done;
  });

/** As much of the application as the server notices: it joins, listens, and comes back after a drop. */
class Phone {
  private socket!: WebSocket;
  private attempt = 0;
  private readonly token: string;

  constructor({ id, session }: (typeof people)[number]) {
    const exp = Math.floor(Date.now() / 1000) + 3600;
    this.token = signToken({ sub: id, session_id: session, exp }, backend.jwtSecret);
    setTimeout(() => this.open(), Math.random() * 1000);
  }

  private open() {
    let isIn = false;
    let pause: number | null = null;
    this.socket = new WebSocket(`ws://127.0.0.1:${port}/v1/ws`);
    this.socket.on('error', () => {}); // a close follows
    this.socket.on('open', () => {
      this.socket.send(encodeClientFrame({ t: 'hello', v: 1, token: this.token, app: 'bench' }));
      this.socket.send(encodeClientFrame({ t: 'join', room: ROOM }));
    });
    this.socket.on('message', (data) => {
      const frame = parseServerFrame(String(data));
      if (frame?.t === 'batch') for (const { text } of frame.add ?? []) delays.push(Date.now() - Number(text));
      if (frame?.t === 'bye') pause = byeDelay(frame.retryInMs);
      if (frame?.t === 'error') console.log(frame.code);
      if (frame?.t !== 'joined') return;
      isIn = true;
      this.attempt = 0;
      joined += 1;
      if (joined === PHONES) whenAllIn();
    });
    this.socket.on('close', () => {
      if (isIn) joined -= 1;
      if (pause === null) this.attempt += 1;
      if (!isOver) setTimeout(() => this.open(), pause ?? backoffDelay(this.attempt));
    });
  }

  say = () =>
    this.socket.send(encodeClientFrame({ t: 'send', room: ROOM, cid: randomUUID(), text: String(Date.now()) }));
  leave = () => this.socket.terminate();
}

let isOver = false;
let chat = await startChat();
let since = Date.now();
let everybody = allIn();
const phones = people.map((person) => new Phone(person));
await everybody;
console.log(`${PHONES} phones are in after ${seconds(Date.now() - since)}`);

for (let turn = 0; turn < SECONDS * MESSAGES_A_SECOND; turn += 1) {
  phones[turn % PHONES]?.say();
  await new Promise((go) => setTimeout(go, 1000 / MESSAGES_A_SECOND));
}
await new Promise((go) => setTimeout(go, 1000));
delays.sort((one, other) => one - other);
const share = (part: number) => seconds(delays[Math.floor((delays.length - 1) * part)] ?? 0);
const expected = SECONDS * MESSAGES_A_SECOND * PHONES;
console.log(
  `${MESSAGES_A_SECOND} messages a second reach them within ${share(0.5)} (half), ${share(0.99)} (99 %), ${share(1)} (all)`,
);
console.log(`${delays.length} of ${expected} arrived`);

everybody = allIn();
since = Date.now();
const gone = new Promise((done) => chat.once('exit', done));
chat.kill('SIGTERM');
await gone;
chat = await startChat();
const ready = Date.now();
await everybody;
console.log(
  `After a restart all are back in ${seconds(Date.now() - since)}, ${seconds(Date.now() - ready)} after the server`,
);

isOver = true;
for (const phone of phones) phone.leave();
chat.kill('SIGTERM');
listener.close();
await backend.close();
process.exit();
