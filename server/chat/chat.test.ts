import { createServer, type Server } from 'node:http';
import { type AddressInfo, connect } from 'node:net';
import { afterAll, afterEach, beforeAll, describe, expect, test, vi } from 'vitest';
import WebSocket from 'ws';
import { ChatConnection } from '../../src/features/chat/ChatConnection';
import { type ChatStoreState, emptyRoom } from '../../src/features/chat/model/room';
import { openTestBackend, type TestClient } from '../testBackend.ts';
import { signToken } from '../token.ts';
import { openChat } from './chat.ts';
import { openTables } from './tables.ts';
import { testControls } from './testControls.ts';

vi.mock('@/platform/crash', () => ({ leaveBreadcrumb: vi.fn() }));

const backend = await openTestBackend();
const LIVE = '702'; // begins in ten minutes
const chatBackend = {
  url: 'http://127.0.0.1:54321',
  serviceKey: backend.serviceKey,
  jwtSecret: backend.jwtSecret as string | undefined,
  fetch: (input: RequestInfo | URL, init?: RequestInit) => backend.fetch(new Request(input, init)),
};

let server: Server;
let chat: ReturnType<typeof openChat>;
let port = 0;
const order = (what: object, room = LIVE) =>
  testControls(Promise.resolve(chatBackend), chat.rooms)(room, what).then((reply) => expect(reply.status).toBe(204));

async function start(overrides: Partial<typeof chatBackend> = {}) {
  server = createServer();
  chat = openChat(server, Promise.resolve({ ...chatBackend, ...overrides }));
  await new Promise<void>((listening) => server.listen(port, '127.0.0.1', listening));
  port = (server.address() as AddressInfo).port;
}
async function stop() {
  await chat.close();
  await new Promise((closed) => server.close(closed));
}
beforeAll(() => start());
afterAll(stop);

const tokenOf = async (client: TestClient) => (await client.auth.getSession()).data.session?.access_token ?? '';

const readClaims = (token: string) => JSON.parse(Buffer.from(token.split('.')[1] ?? '', 'base64url').toString());

/** The application's own connection, with a store of its own. */
class Phone {
  room: ChatStoreState = { ...emptyRoom(null), phase: 'idle', stopReason: null };
  /** All that the server has told it. */
  heard = '';
  readonly chat: ChatConnection;

  constructor(client: TestClient, getToken = (_refresh: boolean) => tokenOf(client)) {
    this.chat = new ChatConnection({
      url: `ws://127.0.0.1:${port}/v1/ws`,
      room: LIVE,
      appId: 'android/1',
      createSocket: (url) => {
        const socket = new WebSocket(url);
        socket.on('message', (data) => {
          this.heard += data;
        });
        return socket as never;
      },
      getToken,
      readState: () => this.room,
      onState: (changes) => {
        this.room = { ...this.room, ...changes };
      },
      onReactions: () => {},
      now: Date.now,
      timers: { setTimeout: (run, ms) => setTimeout(run, ms), clearTimeout: (timer) => clearTimeout(timer) },
      signedIn: true,
      appActive: true,
      random: () => Math.random() / 10, // comes back soon
    });
    this.chat.start();
    phones.push(this);
  }

  get texts() {
    return this.room.messages.map(({ text }) => text);
  }
  isLive = () => vi.waitFor(() => expect(this.room.phase).toBe('live'), 10_000);
  reads = (...texts: string[]) => vi.waitFor(() => expect(this.texts.slice(-texts.length)).toEqual(texts), 5000);
}
const phones: Phone[] = [];
afterEach(() => {
  for (const { chat } of phones.splice(0)) chat.unmount();
});

const ola = await backend.signIn('ola@melvora.test');
const ewa = await backend.signIn('ewa@melvora.test');
await ewa.from('profiles').update({ first_name: 'Ewa', last_name: 'Nowakowska' }).eq('id', ewa.userId);

async function meet() {
  const [hers, other] = [new Phone(ola), new Phone(ewa)];
  await Promise.all([hers.isLive(), other.isLive()]);
  await order({ settings: { slowModeMs: 0 } });
  return [hers, other] as const;
}

describe('in a room', () => {
  test('both read the same, once and in the same order, also after a drop and a restart', async () => {
    const [hers, other] = await meet();
    hers.chat.send('Hej');
    other.chat.send('Cześć\n\n\u202e<b>Ola</b>');
    await hers.reads('Hej', 'Cześć <b>Ola</b>');
    await order({ drop: true });
    hers.chat.send('W windzie');
    await other.isLive();
    await other.reads('W windzie');

    const restarted = stop().then(() => start());
    other.chat.send('Po restarcie');
    await restarted;
    await hers.reads('Hej', 'Cześć <b>Ola</b>', 'W windzie', 'Po restarcie');
    await vi.waitFor(() => expect(other.room.messages).toEqual(hers.room.messages));
    expect(hers.room.pending).toEqual([]);
    for (const secret of ['melvora.test', 'Nowakowska', 'Wrona', ola.userId, ewa.userId]) {
      expect(other.heard).not.toContain(secret);
    }
    expect(hers.room.messages.at(-1)?.name).toBe('Ewa N.');
  });

  test('a deleted message disappears for all but its author, and comes back to its place', async () => {
    const [hers, other] = await meet();
    hers.chat.send('Ups');
    await other.reads('Ups');
    const id = other.room.messages.at(-1)?.id;
    await order({ del: [id] });
    await vi.waitFor(() => expect(other.texts).not.toContain('Ups'));
    expect(hers.texts).toContain('Ups');
    const again = new Phone(ola);
    await again.reads('Ups');

    await order({ restore: [id] });
    await other.reads('Ups');
    expect(again.texts.filter((text) => text === 'Ups')).toHaveLength(1);
  });

  test('a message whose row is deleted disappears, too', async () => {
    const [hers, other] = await meet();
    hers.chat.send('Wiersz');
    await other.reads('Wiersz');
    await backend.service.from('chat_messages').delete().eq('text', 'Wiersz');
    await order({});
    await vi.waitFor(() => expect(other.texts).not.toContain('Wiersz'));
  });

  test('a gap heals itself', async () => {
    const [hers] = await meet();
    await order({ skipRev: true });
    await order({ say: { name: 'Melvora', text: 'Zaczynamy!', admin: true } });
    await hers.reads('Zaczynamy!');
    expect(hers.room.messages.at(-1)).toMatchObject({ a: '~admin', admin: true });
  });

  test('the second phone of a user takes over', async () => {
    const [hers, other] = await meet();
    const second = new Phone(ola);
    await second.isLive();
    await vi.waitFor(() => expect(hers.room.stopReason).toBe('replaced'));
    expect(other.room.phase).toBe('live');
  });

  test('she waits between two messages, and a closed chat takes none', async () => {
    const [hers, other] = await meet();
    await order({ settings: { slowModeMs: 30_000 } });
    hers.chat.send('Raz');
    await hers.reads('Raz');
    expect(hers.chat.send('Dwa')).toBe('slow');
    for (const slip of [{ slowModeMs: '0' }, { maxLength: null }]) {
      await expect(order({ settings: slip })).rejects.toMatchObject({ code: '23514' });
    }
    await order({ chatClosed: true });
    await vi.waitFor(() => expect(other.chat.send('Hej')).toBe('closed'));
    await order({ chatClosed: false });
  });

  test('a token that runs out is replaced, in time or afterwards', async () => {
    const exp = Math.ceil(Date.now() / 1000) + 2;
    const endingToken = async (client: TestClient) =>
      signToken({ ...readClaims(await tokenOf(client)), exp }, backend.jwtSecret);
    const late = vi.fn((refresh: boolean) => (refresh ? tokenOf(ola) : endingToken(ola)));
    const inTime = vi.fn(() => endingToken(ewa));
    const [hers, other] = [new Phone(ola, late), new Phone(ewa, inTime)];
    await Promise.all([hers.isLive(), other.isLive()]);
    other.chat.updateToken(await tokenOf(ewa));
    await vi.waitFor(() => expect(late.mock.calls).toEqual([[false], [true]]), 5000);
    await hers.isLive();
    expect(other.room.phase).toBe('live');
    expect(inTime).toHaveBeenCalledTimes(1);
  });

  test('a report reaches the moderators once', async () => {
    const [hers] = await meet();
    for (const id of [5, 5, 6]) hers.chat.report(id);
    await vi.waitFor(async () => {
      const { data } = await backend.service.from('chat_reports').select('message_id');
      expect(data).toEqual([{ message_id: 5 }, { message_id: 6 }]);
    }, 5000);
  });

  test('who is banned writes no more and cannot come back', async () => {
    const [hers, other] = await meet();
    const ban = (until: string | null) =>
      backend.database.query('update auth.users set banned_until = $1 where id = $2', [until, ola.userId]);
    await ban('infinity');
    hers.chat.send('Obelga');
    other.chat.send('Spokój');
    await other.reads('Spokój');
    expect(other.texts).not.toContain('Obelga');
    expect(await knock({ t: 'hello', v: 1, token, app: 'android/1' })).toBe('auth_invalid 4002');
    await ban(null);
  });

  test('who deletes her account leaves her words without a name', async () => {
    const iza = await backend.signIn('iza@melvora.test');
    const [hers] = await meet();
    const phone = new Phone(iza);
    await phone.isLive();
    phone.chat.send('Pa pa');
    await hers.reads('Pa pa');
    await iza.rpc('delete_own_account');
    await order({});
    await vi.waitFor(() => expect(hers.room.messages.at(-1)).toMatchObject({ a: '~erased', name: 'Usunięte konto' }));
    const { data } = await backend.service.from('chat_messages').select('name').eq('text', 'Pa pa');
    expect(data).toEqual([{ name: '' }]);
  });

  test('what was deleted stays away, also when it is more than the backend tells at once', async () => {
    await stop();
    await start({ fetch: (input, init) => chatBackend.fetch(`${input}`.replace('&or=', '&limit=2&or='), init) });
    const [hers] = await meet();
    for (const text of ['Raz', 'Dwa', 'Trzy', 'Cztery']) await order({ say: { name: 'Ala', text } });
    await hers.reads('Raz', 'Dwa', 'Trzy', 'Cztery');
    for (const { id } of hers.room.messages.slice(-3)) await order({ del: [id] });
    await order({ say: { name: 'Ala', text: 'Koniec' } });
    await hers.reads('Raz', 'Koniec');
  });
});

/** What the server answers before it hangs up. */
async function knock(...frames: (object | string | Buffer)[]) {
  const socket = new WebSocket(`ws://127.0.0.1:${port}/v1/ws`);
  const codes: string[] = [];
  socket.on('message', (data) => codes.push(JSON.parse(String(data)).code ?? JSON.parse(String(data)).t));
  socket.on('open', () => {
    for (const frame of frames) {
      socket.send(typeof frame === 'string' || Buffer.isBuffer(frame) ? frame : JSON.stringify(frame));
    }
  });
  const close = await new Promise<number>((done) => socket.on('close', done));
  return [...codes, close].join(' ');
}

const token = await tokenOf(ola);
const claims = readClaims(token);

test('what was said goes after a year', async () => {
  const said = (id: number, months: number) => {
    const at = new Date();
    at.setMonth(at.getMonth() - months);
    return { id, training_id: 101, author: 'a', name: 'Ewa', text: 'Hej', created_at: at.toISOString() };
  };
  const messages = backend.service.from('chat_messages');
  await messages.insert([said(9001, 13), said(9002, 11)]).throwOnError();
  await openTables(chatBackend).forgetOld();
  expect((await messages.select('id').eq('training_id', 101)).data).toEqual([{ id: 9002 }]);
});

describe('at the door', () => {
  const hello = { t: 'hello', v: 1, token, app: 'android/1' };
  const expired = signToken({ ...claims, exp: 1 }, backend.jwtSecret);
  const ended = signToken({ ...claims, session_id: crypto.randomUUID() }, backend.jwtSecret);
  const into = (room: string) => [hello, { t: 'join', room }];

  test.each<[string, (object | string | Buffer)[], string]>([
    ['an old application', [{ ...hello, v: 0 }], 'upgrade_required 4426'],
    ['nobody', [{ t: 'join', room: LIVE }], 'not_authenticated 4002'],
    ['a forged token', [{ ...hello, token: signToken(claims, 'forged') }], 'auth_invalid 4002'],
    ['a token of the past', [{ ...hello, token: expired }], 'auth_expired 4003'],
    ['a session that has ended', [{ ...hello, token: ended }], 'auth_invalid 4002'],
    ['another spelling of the room', into('0702'), 'ready room_not_found 4004'],
    ['a training that is no live', into('101'), 'ready room_not_found 4004'],
    ['a room days before', into('704'), 'ready room_not_open 4004'],
    ['a room days after', into('803'), 'ready room_closed 4004'],
    ['garbage', ['garbage'], '4010'],
    ['bytes', [Buffer.from('{}')], '4010'],
    ['a frame without its fields', [hello, { t: 'send', room: LIVE, cid: 'x' }], '4010'],
    ['a huge frame', [{ ...hello, app: 'x'.repeat(5000) }], '1009'],
    ['a flood', [hello, ...Array(70).fill({ t: 'hide', room: LIVE, a: 'x' })], 'rate_limited 1008'],
  ])('%s is sent away', async (_, frames, answer) => {
    expect(await knock(...frames)).toBe(answer);
  });

  test('nobody keeps the others out with an endless name', async () => {
    await ewa
      .from('profiles')
      .update({ last_name: 'N'.repeat(5000) })
      .eq('id', ewa.userId);
    const [guest] = await openTables(chatBackend).guests([readClaims(await tokenOf(ewa))]);
    expect(guest?.last_name).toHaveLength(100);
  });

  test('whoever knocks elsewhere and runs away harms nobody', async () => {
    const stranger = connect(port, '127.0.0.1', () => {
      stranger.write('GET / HTTP/1.1\r\nHost: chat\r\nConnection: Upgrade\r\nUpgrade: websocket\r\n\r\n');
      stranger.resetAndDestroy();
    });
    await new Phone(ola).isLive();
  });

  test('without the secret the backend itself says whose token it is', async () => {
    await stop();
    await start({ jwtSecret: undefined });
    expect(await knock({ ...hello, token: signToken(claims, 'forged') })).toBe('auth_invalid 4002');
    await new Phone(ola).isLive();
  });

  test.each([
    ['down', backend.jwtSecret, () => Promise.reject(new TypeError('down'))],
    ['asked too much', undefined, async () => new Response('{}', { status: 429 })],
  ])('while the backend is %s, nobody hears that her token is bad', async (_, jwtSecret, fetch) => {
    await stop();
    await start({ jwtSecret, fetch });
    expect(await knock(hello)).toBe('overloaded 1013');
  });
});

test('a message whose storing got no answer reaches everybody all the same', async () => {
  await stop();
  const lostAnswer = vi.fn(() => Promise.reject(new TypeError('down')));
  await start({
    fetch: async (input, init) => {
      const reply = await chatBackend.fetch(input, init);
      return String(input).includes('chat_write') && lostAnswer.mock.calls.length === 0 ? lostAnswer() : reply;
    },
  });
  const [hers, other] = await meet();
  hers.chat.send('Zgubiona');
  await vi.waitFor(() => expect(hers.room.phase).toBe('backoff'));
  hers.chat.retryNow();
  await other.reads('Zgubiona');
  expect(hers.room.pending).toEqual([]);
});

test('a backend that says nothing counts as down', async () => {
  vi.useFakeTimers();
  const silence = (_: unknown, init?: RequestInit) =>
    new Promise<never>((_, fail) => init?.signal?.addEventListener('abort', () => fail(new Error('aborted'))));
  const room = expect(openTables({ ...chatBackend, fetch: silence }).room(LIVE)).rejects.toThrow();
  await vi.advanceTimersByTimeAsync(10_000);
  vi.useRealTimers();
  await room;
});
