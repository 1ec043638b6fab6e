import { createServer, type Server } from 'node:http';
import { type AddressInfo, connect } from 'node:net';
import { afterAll, afterEach, beforeAll, describe, expect, test, vi } from 'vitest';
import WebSocket from 'ws';
import { ChatConnection } from '../../src/features/chat/ChatConnection';
import { type ChatStoreState, emptyRoom } from '../../src/features/chat/model/room';
import { openTestBackend, type TestClient } from '../testBackend.ts';
import { signToken } from '../token.ts';
import { startChatServer } from './chat.ts';
import { createChatDatabase } from './chatDatabase.ts';
import { createTestCommandHandler } from './testCommands.ts';

vi.mock('@/platform/crash', () => ({ leaveBreadcrumb: vi.fn() }));

const backend = await openTestBackend();
const LIVE_ID = '702'; // The sample live, which begins in ten minutes.
const chatBackend = {
  url: 'http://127.0.0.1:54321',
  serviceKey: backend.serviceKey,
  jwtSecret: backend.jwtSecret as string | undefined,
  fetch: (input: RequestInfo | URL, init?: RequestInit) => backend.fetch(new Request(input, init)),
};

let server: Server;
let chat: ReturnType<typeof startChatServer>;
let port = 0;
/** Changes the room as a moderator, or causes an error. See `testCommands.ts`. */
const sendCommand = (command: object, room = LIVE_ID) =>
  createTestCommandHandler(Promise.resolve(chatBackend), chat.rooms)(room, command).then((response) =>
    expect(response.status).toBe(204),
  );

async function startServer(overrides: Partial<typeof chatBackend> = {}) {
  server = createServer();
  chat = startChatServer(server, Promise.resolve({ ...chatBackend, ...overrides }));
  await new Promise<void>((resolve) => server.listen(port, '127.0.0.1', resolve));
  port = (server.address() as AddressInfo).port;
}
async function stopServer() {
  await chat.close();
  await new Promise((resolve) => server.close(resolve));
}
beforeAll(() => startServer());
afterAll(stopServer);

const getAccessToken = async (client: TestClient) => (await client.auth.getSession()).data.session?.access_token ?? '';

const readClaims = (token: string) => JSON.parse(Buffer.from(token.split('.')[1] ?? '', 'base64url').toString());

/** The app on one phone. It connects with the real `ChatConnection`. */
class TestApp {
  room: ChatStoreState = { ...emptyRoom(null), phase: 'idle', stopReason: null };
  /** All data that the server has sent to this phone. */
  receivedData = '';
  readonly chat: ChatConnection;

  constructor(client: TestClient, getToken = (_refresh: boolean) => getAccessToken(client)) {
    this.chat = new ChatConnection({
      url: `ws://127.0.0.1:${port}/v1/ws`,
      room: LIVE_ID,
      appId: 'android/1',
      createSocket: (url) => {
        const socket = new WebSocket(url);
        socket.on('message', (data) => {
          this.receivedData += data;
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
      random: () => Math.random() / 10, // Keeps the delays before a reconnect short.
    });
    this.chat.start();
    apps.push(this);
  }

  get messageTexts() {
    return this.room.messages.map(({ text }) => text);
  }
  waitUntilLive = () => vi.waitFor(() => expect(this.room.phase).toBe('live'), 10_000);
  /** Waits until these are the last messages in the chat. */
  waitForMessages = (...texts: string[]) =>
    vi.waitFor(() => expect(this.messageTexts.slice(-texts.length)).toEqual(texts), 5000);
}
const apps: TestApp[] = [];
afterEach(() => {
  for (const { chat } of apps.splice(0)) chat.unmount();
});

const ola = await backend.signIn('ola@melvora.test');
const ewa = await backend.signIn('ewa@melvora.test');
await ewa.from('profiles').update({ first_name: 'Ewa', last_name: 'Nowakowska' }).eq('id', ewa.userId);

/** Lets Ola and Ewa join the room, where they need not wait between two messages. */
async function joinRoom() {
  const [olaApp, ewaApp] = [new TestApp(ola), new TestApp(ewa)];
  await Promise.all([olaApp.waitUntilLive(), ewaApp.waitUntilLive()]);
  await sendCommand({ settings: { slowModeMs: 0 } });
  return [olaApp, ewaApp] as const;
}

describe('in a room', () => {
  test('all users get the same messages once and in the same order, even after a lost connection and a restart', async () => {
    const [olaApp, ewaApp] = await joinRoom();
    olaApp.chat.send('Hej');
    ewaApp.chat.send('Cześć\n\n\u202e<b>Ola</b>');
    await olaApp.waitForMessages('Hej', 'Cześć <b>Ola</b>');
    await sendCommand({ drop: true });
    olaApp.chat.send('W windzie');
    await ewaApp.waitUntilLive();
    await ewaApp.waitForMessages('W windzie');

    const restarted = stopServer().then(() => startServer());
    ewaApp.chat.send('Po restarcie');
    await restarted;
    await olaApp.waitForMessages('Hej', 'Cześć <b>Ola</b>', 'W windzie', 'Po restarcie');
    await vi.waitFor(() => expect(ewaApp.room.messages).toEqual(olaApp.room.messages));
    expect(olaApp.room.pending).toEqual([]);
    for (const secret of ['melvora.test', 'Nowakowska', 'Wrona', ola.userId, ewa.userId]) {
      expect(ewaApp.receivedData).not.toContain(secret);
    }
    expect(olaApp.room.messages.at(-1)?.name).toBe('Ewa N.');
  });

  test('a deleted message disappears for all users except its author, and can be restored', async () => {
    const [olaApp, ewaApp] = await joinRoom();
    olaApp.chat.send('Ups');
    await ewaApp.waitForMessages('Ups');
    const id = ewaApp.room.messages.at(-1)?.id;
    await sendCommand({ del: [id] });
    await vi.waitFor(() => expect(ewaApp.messageTexts).not.toContain('Ups'));
    expect(olaApp.messageTexts).toContain('Ups');
    const secondOlaApp = new TestApp(ola);
    await secondOlaApp.waitForMessages('Ups');

    await sendCommand({ restore: [id] });
    await ewaApp.waitForMessages('Ups');
    expect(secondOlaApp.messageTexts.filter((text) => text === 'Ups')).toHaveLength(1);
  });

  test('a message disappears when its database row is deleted', async () => {
    const [olaApp, ewaApp] = await joinRoom();
    olaApp.chat.send('Wiersz');
    await ewaApp.waitForMessages('Wiersz');
    await backend.serviceClient.from('chat_messages').delete().eq('text', 'Wiersz');
    await sendCommand({});
    await vi.waitFor(() => expect(ewaApp.messageTexts).not.toContain('Wiersz'));
  });

  test('the app loads the room again when it has missed a batch', async () => {
    const [olaApp] = await joinRoom();
    await sendCommand({ skipRev: true });
    await sendCommand({ say: { name: 'Melvora', text: 'Zaczynamy!', admin: true } });
    await olaApp.waitForMessages('Zaczynamy!');
    expect(olaApp.room.messages.at(-1)).toMatchObject({ a: '~admin', admin: true });
  });

  test('a second phone of the same user replaces the first one', async () => {
    const [olaApp, ewaApp] = await joinRoom();
    const secondApp = new TestApp(ola);
    await secondApp.waitUntilLive();
    await vi.waitFor(() => expect(olaApp.room.stopReason).toBe('replaced'));
    expect(ewaApp.room.phase).toBe('live');
  });

  test('a user has to wait between two messages, and cannot write in a closed chat', async () => {
    const [olaApp, ewaApp] = await joinRoom();
    await sendCommand({ settings: { slowModeMs: 30_000 } });
    olaApp.chat.send('Raz');
    await olaApp.waitForMessages('Raz');
    expect(olaApp.chat.send('Dwa')).toBe('slow');
    for (const invalidSettings of [{ slowModeMs: '0' }, { maxLength: null }]) {
      await expect(sendCommand({ settings: invalidSettings })).rejects.toMatchObject({ code: '23514' });
    }
    await sendCommand({ chatClosed: true });
    await vi.waitFor(() => expect(ewaApp.chat.send('Hej')).toBe('closed'));
    await sendCommand({ chatClosed: false });
  });

  test('an access token can be replaced before and after it expires', async () => {
    const exp = Math.ceil(Date.now() / 1000) + 2;
    const createExpiringToken = async (client: TestClient) =>
      signToken({ ...readClaims(await getAccessToken(client)), exp }, backend.jwtSecret);
    const getOlaToken = vi.fn((refresh: boolean) => (refresh ? getAccessToken(ola) : createExpiringToken(ola)));
    const getEwaToken = vi.fn(() => createExpiringToken(ewa));
    const [olaApp, ewaApp] = [new TestApp(ola, getOlaToken), new TestApp(ewa, getEwaToken)];
    await Promise.all([olaApp.waitUntilLive(), ewaApp.waitUntilLive()]);
    ewaApp.chat.updateToken(await getAccessToken(ewa));
    await vi.waitFor(() => expect(getOlaToken.mock.calls).toEqual([[false], [true]]), 5000);
    await olaApp.waitUntilLive();
    expect(ewaApp.room.phase).toBe('live');
    expect(getEwaToken).toHaveBeenCalledTimes(1);
  });

  test('a repeated report is stored only once', async () => {
    const [olaApp] = await joinRoom();
    for (const id of [5, 5, 6]) olaApp.chat.report(id);
    await vi.waitFor(async () => {
      const { data } = await backend.serviceClient.from('chat_reports').select('message_id');
      expect(data).toEqual([{ message_id: 5 }, { message_id: 6 }]);
    }, 5000);
  });

  test('a banned user can neither write nor reconnect', async () => {
    const [olaApp, ewaApp] = await joinRoom();
    const setBan = (until: string | null) =>
      backend.database.query('update auth.users set banned_until = $1 where id = $2', [until, ola.userId]);
    await setBan('infinity');
    olaApp.chat.send('Obelga');
    ewaApp.chat.send('Spokój');
    await ewaApp.waitForMessages('Spokój');
    expect(ewaApp.messageTexts).not.toContain('Obelga');
    expect(await connectAndSend({ t: 'hello', v: 1, token, app: 'android/1' })).toBe('auth_invalid 4002');
    await setBan(null);
  });

  test('the messages of a deleted account stay, but without the name of their author', async () => {
    const iza = await backend.signIn('iza@melvora.test');
    const [olaApp] = await joinRoom();
    const izaApp = new TestApp(iza);
    await izaApp.waitUntilLive();
    izaApp.chat.send('Pa pa');
    await olaApp.waitForMessages('Pa pa');
    await iza.rpc('delete_own_account');
    await sendCommand({});
    await vi.waitFor(() => expect(olaApp.room.messages.at(-1)).toMatchObject({ a: '~erased', name: 'Usunięte konto' }));
    const { data } = await backend.serviceClient.from('chat_messages').select('name').eq('text', 'Pa pa');
    expect(data).toEqual([{ name: '' }]);
  });

  test('deleted messages stay hidden, even when there are more of them than the backend returns at once', async () => {
    await stopServer();
    await startServer({ fetch: (input, init) => chatBackend.fetch(`${input}`.replace('&or=', '&limit=2&or='), init) });
    const [olaApp] = await joinRoom();
    for (const text of ['Raz', 'Dwa', 'Trzy', 'Cztery']) await sendCommand({ say: { name: 'Ala', text } });
    await olaApp.waitForMessages('Raz', 'Dwa', 'Trzy', 'Cztery');
    for (const { id } of olaApp.room.messages.slice(-3)) await sendCommand({ del: [id] });
    await sendCommand({ say: { name: 'Ala', text: 'Koniec' } });
    await olaApp.waitForMessages('Raz', 'Koniec');
  });
});

/** Sends frames over a new connection. Returns the answers of the server, followed by the code with which it closes. */
async function connectAndSend(...frames: (object | string | Buffer)[]) {
  const socket = new WebSocket(`ws://127.0.0.1:${port}/v1/ws`);
  const answers: string[] = [];
  socket.on('message', (data) => answers.push(JSON.parse(String(data)).code ?? JSON.parse(String(data)).t));
  socket.on('open', () => {
    for (const frame of frames) {
      socket.send(typeof frame === 'string' || Buffer.isBuffer(frame) ? frame : JSON.stringify(frame));
    }
  });
  const closeCode = await new Promise<number>((resolve) => socket.on('close', resolve));
  return [...answers, closeCode].join(' ');
}

const token = await getAccessToken(ola);
const claims = readClaims(token);

test('messages are deleted after one year', async () => {
  const createMessage = (id: number, ageMonths: number) => {
    const createdAt = new Date();
    createdAt.setMonth(createdAt.getMonth() - ageMonths);
    return { id, training_id: 101, author: 'a', name: 'Ewa', text: 'Hej', created_at: createdAt.toISOString() };
  };
  const messages = backend.serviceClient.from('chat_messages');
  await messages.insert([createMessage(9001, 13), createMessage(9002, 11)]).throwOnError();
  await createChatDatabase(chatBackend).deleteOldData();
  expect((await messages.select('id').eq('training_id', 101)).data).toEqual([{ id: 9002 }]);
});

describe('connecting', () => {
  const hello = { t: 'hello', v: 1, token, app: 'android/1' };
  const expiredToken = signToken({ ...claims, exp: 1 }, backend.jwtSecret);
  const endedSessionToken = signToken({ ...claims, session_id: crypto.randomUUID() }, backend.jwtSecret);
  const createJoinFrames = (room: string) => [hello, { t: 'join', room }];

  test.each<[string, (object | string | Buffer)[], string]>([
    ['an app that is too old', [{ ...hello, v: 0 }], 'upgrade_required 4426'],
    ['a user who is not signed in', [{ t: 'join', room: LIVE_ID }], 'not_authenticated 4002'],
    ['a forged token', [{ ...hello, token: signToken(claims, 'forged') }], 'auth_invalid 4002'],
    ['an expired token', [{ ...hello, token: expiredToken }], 'auth_expired 4003'],
    ['a session that has ended', [{ ...hello, token: endedSessionToken }], 'auth_invalid 4002'],
    ['a room id with a leading zero', createJoinFrames('0702'), 'ready room_not_found 4004'],
    ['a training that is not live', createJoinFrames('101'), 'ready room_not_found 4004'],
    ['a room days before its live', createJoinFrames('704'), 'ready room_not_open 4004'],
    ['a room days after its live', createJoinFrames('803'), 'ready room_closed 4004'],
    ['text that is not a frame', ['garbage'], '4010'],
    ['binary data', [Buffer.from('{}')], '4010'],
    ['a frame with missing fields', [hello, { t: 'send', room: LIVE_ID, cid: 'x' }], '4010'],
    ['a frame that is too large', [{ ...hello, app: 'x'.repeat(5000) }], '1009'],
    ['too many frames', [hello, ...Array(70).fill({ t: 'hide', room: LIVE_ID, a: 'x' })], 'rate_limited 1008'],
  ])('is refused for %s', async (_, frames, answer) => {
    expect(await connectAndSend(...frames)).toBe(answer);
  });

  test('loads only the first 100 characters of a name', async () => {
    await ewa
      .from('profiles')
      .update({ last_name: 'N'.repeat(5000) })
      .eq('id', ewa.userId);
    const [user] = await createChatDatabase(chatBackend).fetchUsers([readClaims(await getAccessToken(ewa))]);
    expect(user?.last_name).toHaveLength(100);
  });

  test('still works after a client has used a wrong path and disconnected at once', async () => {
    const client = connect(port, '127.0.0.1', () => {
      client.write('GET / HTTP/1.1\r\nHost: chat\r\nConnection: Upgrade\r\nUpgrade: websocket\r\n\r\n');
      client.resetAndDestroy();
    });
    await new TestApp(ola).waitUntilLive();
  });

  test('lets the backend verify the tokens when the chat server has no JWT secret', async () => {
    await stopServer();
    await startServer({ jwtSecret: undefined });
    expect(await connectAndSend({ ...hello, token: signToken(claims, 'forged') })).toBe('auth_invalid 4002');
    await new TestApp(ola).waitUntilLive();
  });

  test.each([
    ['down', backend.jwtSecret, () => Promise.reject(new TypeError('down'))],
    ['overloaded', undefined, async () => new Response('{}', { status: 429 })],
  ])('does not call a valid token invalid while the backend is %s', async (_, jwtSecret, fetch) => {
    await stopServer();
    await startServer({ jwtSecret, fetch });
    expect(await connectAndSend(hello)).toBe('overloaded 1013');
  });
});

test('all users get a message, even if the response of the request that stored it was lost', async () => {
  await stopServer();
  const loseResponse = vi.fn(() => Promise.reject(new TypeError('down')));
  await startServer({
    fetch: async (input, init) => {
      const response = await chatBackend.fetch(input, init);
      return String(input).includes('chat_write') && loseResponse.mock.calls.length === 0 ? loseResponse() : response;
    },
  });
  const [olaApp, ewaApp] = await joinRoom();
  olaApp.chat.send('Zgubiona');
  await vi.waitFor(() => expect(olaApp.room.phase).toBe('backoff'));
  olaApp.chat.retryNow();
  await ewaApp.waitForMessages('Zgubiona');
  expect(olaApp.room.pending).toEqual([]);
});

test('a request fails when the backend does not respond', async () => {
  vi.useFakeTimers();
  const neverRespond = (_: unknown, init?: RequestInit) =>
    new Promise<never>((_, fail) => init?.signal?.addEventListener('abort', () => fail(new Error('aborted'))));
  const expectation = expect(
    createChatDatabase({ ...chatBackend, fetch: neverRespond }).room(LIVE_ID),
  ).rejects.toThrow();
  await vi.advanceTimersByTimeAsync(10_000);
  vi.useRealTimers();
  await expectation;
});
