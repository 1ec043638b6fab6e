/*
 * Runs the chat server on a local port against a test backend, and drives it through the app's
 * real connection class or through raw WebSocket frames. Commands change a room from the server
 * side, and the tests then poll the state that each simulated app has collected. The HTTP server,
 * the chat server and the port are shared module variables, and the database is shared as well.
 * Tests therefore depend on what earlier ones leave behind: a server started with overrides stays
 * in use until a later test restarts it.
 */
import { createServer, type Server } from 'node:http';
import { type AddressInfo, connect } from 'node:net';
import { afterAll, afterEach, beforeAll, describe, expect, test, vi } from 'vitest';
import WebSocket from 'ws';
import { ChatConnection } from '../../src/features/chat/ChatConnection';
import { type ChatStoreState, emptyRoom } from '../../src/features/chat/model/room';
import { startTestBackend, type TestClient } from '../testBackend.ts';
import { signToken } from '../token.ts';
import { startChatServer } from './chat.ts';
import { createChatDatabase } from './chatDatabase.ts';
import { createTestCommandHandler } from './testCommands.ts';

// Vitest moves this call above the imports, so modules that import the crash module while they
// load get the stub.
vi.mock('@/platform/crash', () => ({ addBreadcrumb: vi.fn() }));

const testBackend = await startTestBackend();
const SAMPLE_LIVE_ROOM_ID = '702'; // The sample live training, which starts in ten minutes.
const chatBackend = {
  url: 'http://127.0.0.1:54321',
  serviceKey: testBackend.serviceKey,
  jwtSecret: testBackend.jwtSecret as string | undefined,
  // Packs both arguments into one `Request` for the test backend. Tests override this function to
  // alter requests, make them fail or lose a response.
  fetch: (input: RequestInfo | URL, init?: RequestInit) => testBackend.fetch(new Request(input, init)),
};

let httpServer: Server;
let chatServer: ReturnType<typeof startChatServer>;
/**
 * Zero lets the operating system choose a free port at the first start. The chosen port is then
 * kept, so that a restarted server listens on the same one and running apps can reconnect to their
 * old URL.
 */
let port = 0;
/** Changes the room like a moderator, or simulates an error. See `testCommands.ts`. */
const sendCommand = (command: object, room = SAMPLE_LIVE_ROOM_ID) =>
  createTestCommandHandler(Promise.resolve(chatBackend), chatServer.rooms)(room, command).then((response) =>
    expect(response.status).toBe(204),
  );

/**
 * The previous server must be stopped first, because the new one takes over its port and the
 * shared variables. The port can only be read after `listen` has finished, since `address()`
 * returns null before that.
 */
async function startChatHttpServer(overrides: Partial<typeof chatBackend> = {}) {
  httpServer = createServer();
  chatServer = startChatServer(httpServer, Promise.resolve({ ...chatBackend, ...overrides }));
  await new Promise<void>((resolve) => httpServer.listen(port, '127.0.0.1', resolve));
  port = (httpServer.address() as AddressInfo).port;
}
/**
 * The chat server has to close first. `httpServer.close` calls back only when its connections have
 * ended, so an open WebSocket would keep it waiting.
 */
async function stopChatHttpServer() {
  await chatServer.close();
  await new Promise((resolve) => httpServer.close(resolve));
}
// The arrow function keeps the argument that Vitest passes to hooks from being used as
// `overrides`.
beforeAll(() => startChatHttpServer());
afterAll(stopChatHttpServer);

const getAccessToken = async (client: TestClient) => (await client.auth.getSession()).data.session?.access_token ?? '';

/**
 * Reads the second part of a JWT without checking the signature. Tests change these claims and
 * sign them again, or pass them directly to the database functions.
 */
const decodeClaims = (token: string) => JSON.parse(Buffer.from(token.split('.')[1] ?? '', 'base64url').toString());

/** The chat part of the app on one device. It uses the real `ChatConnection`. */
class TestApp {
  room: ChatStoreState = { ...emptyRoom(null), phase: 'idle', stopReason: null };
  /** All data that the server has sent to this device. */
  receivedData = '';
  readonly chat: ChatConnection;

  /**
   * Connects immediately, so the server must already be running and `port` must be set. The
   * default `getToken` ignores the request for a refresh and returns the token of the current
   * session.
   */
  constructor(client: TestClient, getToken = (_refresh: boolean) => getAccessToken(client)) {
    this.chat = new ChatConnection({
      url: `ws://127.0.0.1:${port}/v1/ws`,
      room: SAMPLE_LIVE_ROOM_ID,
      appId: 'android/1',
      createSocket: (url) => {
        const socket = new WebSocket(url);
        socket.on('message', (data) => {
          // Keeps the raw frames, so that a test can also find private data that never reaches
          // `room`.
          this.receivedData += data;
        });
        return socket as never;
      },
      getToken,
      // The connection reads its state here and reports changes through `onState`. Those are
      // merged into a new object, so fields that are absent from `changes` keep their values.
      readState: () => this.room,
      onState: (changes) => {
        this.room = { ...this.room, ...changes };
      },
      onReactions: () => {},
      now: Date.now,
      timers: { setTimeout: (run, ms) => setTimeout(run, ms), clearTimeout: (timer) => clearTimeout(timer) },
      signedIn: true,
      appActive: true,
      random: () => Math.random() / 10, // Keeps the delays before reconnecting short.
    });
    this.chat.start();
    startedApps.push(this);
  }

  get messageTexts() {
    return this.room.messages.map(({ text }) => text);
  }
  /**
   * Checks the phase at once and then repeatedly. Shortly after a drop it may still see the old
   * `live`, so a test that needs the new connection must also wait for something that arrives over
   * it.
   */
  waitUntilLive = () => vi.waitFor(() => expect(this.room.phase).toBe('live'), 10_000);
  /** Waits until these are the last messages in the chat. */
  waitForMessages = (...texts: string[]) =>
    vi.waitFor(() => expect(this.messageTexts.slice(-texts.length)).toEqual(texts), 5000);
}
const startedApps: TestApp[] = [];
// `splice(0)` empties the shared list while returning its content, so each app is unmounted once,
// even after a failed test. Otherwise its connection could disturb later tests that sign in as the
// same user.
afterEach(() => {
  for (const { chat } of startedApps.splice(0)) chat.unmount();
});

const olaClient = await testBackend.signIn('ola@melvora.test');
const ewaClient = await testBackend.signIn('ewa@melvora.test');
// Gives Ewa a last name, so that the first test can check that only its initial is sent.
await ewaClient.from('profiles').update({ first_name: 'Ewa', last_name: 'Nowakowska' }).eq('id', ewaClient.userId);

/** Lets Ola and Ewa join the room, and allows them to send messages without a delay. */
async function joinRoom() {
  const [olaApp, ewaApp] = [new TestApp(olaClient), new TestApp(ewaClient)];
  await Promise.all([olaApp.waitUntilLive(), ewaApp.waitUntilLive()]);
  // Also undoes the 30 seconds that the slow mode test sets. With a delay, a second message from
  // the same user could be refused as `slow`.
  await sendCommand({ settings: { slowModeMs: 0 } });
  return [olaApp, ewaApp] as const;
}

describe('in a room', () => {
  test('all users get each message once and in the same order, even after a lost connection or a server restart', async () => {
    const [olaApp, ewaApp] = await joinRoom();
    olaApp.chat.send('Hej');
    // The text contains two line breaks and a right-to-left override. Together they must become a
    // single space, while the HTML tags stay as ordinary text.
    ewaApp.chat.send('Cześć\n\n\u202e<b>Ola</b>');
    await olaApp.waitForMessages('Hej', 'Cześć <b>Ola</b>');
    await sendCommand({ drop: true });
    // Sent right after the drop, without waiting for a new connection, so the message has to
    // survive the reconnect.
    olaApp.chat.send('W windzie');
    await ewaApp.waitUntilLive();
    await ewaApp.waitForMessages('W windzie');

    // The restart is not awaited yet, so Ewa's message is sent while the old server is shutting
    // down. It has to arrive through the new one.
    const serverRestarted = stopChatHttpServer().then(() => startChatHttpServer());
    ewaApp.chat.send('Po restarcie');
    await serverRestarted;
    await olaApp.waitForMessages('Hej', 'Cześć <b>Ola</b>', 'W windzie', 'Po restarcie');
    await vi.waitFor(() => expect(ewaApp.room.messages).toEqual(olaApp.room.messages));
    expect(olaApp.room.pending).toEqual([]);
    // User IDs count as private too, so messages have to identify their authors by another value.
    for (const privateText of ['melvora.test', 'Nowakowska', 'Wrona', olaClient.userId, ewaClient.userId]) {
      expect(ewaApp.receivedData).not.toContain(privateText);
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
    // A new device starts without messages, so `Ups` can only come from the server. This shows
    // that the author still receives the message after its deletion, and not just that the first
    // device kept it.
    const secondOlaApp = new TestApp(olaClient);
    await secondOlaApp.waitForMessages('Ups');

    await sendCommand({ restore: [id] });
    await ewaApp.waitForMessages('Ups');
    // This device already had the message, so restoring it must not add a second copy.
    expect(secondOlaApp.messageTexts.filter((text) => text === 'Ups')).toHaveLength(1);
  });

  test('a message disappears when its database row is deleted', async () => {
    const [olaApp, ewaApp] = await joinRoom();
    olaApp.chat.send('Wiersz');
    await ewaApp.waitForMessages('Wiersz');
    // The row is removed without a `del` command, so the server has to find out from the database
    // that the message is gone.
    await testBackend.serviceClient.from('chat_messages').delete().eq('text', 'Wiersz');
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

  test('a second device of the same user replaces the first one', async () => {
    const [olaApp, ewaApp] = await joinRoom();
    const secondOlaApp = new TestApp(olaClient);
    await secondOlaApp.waitUntilLive();
    // The first app has to stop instead of reconnecting. Otherwise the two devices would keep
    // replacing each other.
    await vi.waitFor(() => expect(olaApp.room.stopReason).toBe('replaced'));
    expect(ewaApp.room.phase).toBe('live');
  });

  test('a user has to wait between two messages, and cannot send any while the chat is closed', async () => {
    const [olaApp, ewaApp] = await joinRoom();
    await sendCommand({ settings: { slowModeMs: 30_000 } });
    olaApp.chat.send('Raz');
    await olaApp.waitForMessages('Raz');
    // `send` returns the reason synchronously, so the app itself enforces the delay without
    // waiting for the server.
    expect(olaApp.chat.send('Dwa')).toBe('slow');
    for (const invalidSettings of [{ slowModeMs: '0' }, { maxLength: null }]) {
      // 23514 is PostgreSQL's code for a violated check constraint: the database refuses these
      // settings, and the error reaches the caller of the command.
      await expect(sendCommand({ settings: invalidSettings })).rejects.toMatchObject({ code: '23514' });
    }
    await sendCommand({ chatClosed: true });
    // The app refuses messages only after it has received the change, so the call is repeated. An
    // attempt before that is a real message. The chat is opened again afterwards because later
    // tests use the same room.
    await vi.waitFor(() => expect(ewaApp.chat.send('Hej')).toBe('closed'));
    await sendCommand({ chatClosed: false });
  });

  test('the app can send a new access token before or after the old one expires', async () => {
    // Token times are whole seconds. Rounding up before adding 2 leaves at least two and less than
    // three seconds: at 10.4 the token expires at 13, which is 2.6 seconds later.
    const expiresAtSeconds = Math.ceil(Date.now() / 1000) + 2;
    const createExpiringToken = async (client: TestClient) =>
      signToken({ ...decodeClaims(await getAccessToken(client)), exp: expiresAtSeconds }, testBackend.jwtSecret);
    // Ola's app gets a lasting token only when it asks for a refresh. The expected calls, first
    // `false` and then `true`, show that it asked for one exactly once.
    const getOlaToken = vi.fn((refresh: boolean) =>
      refresh ? getAccessToken(olaClient) : createExpiringToken(olaClient),
    );
    const getEwaToken = vi.fn(() => createExpiringToken(ewaClient));
    const [olaApp, ewaApp] = [new TestApp(olaClient, getOlaToken), new TestApp(ewaClient, getEwaToken)];
    await Promise.all([olaApp.waitUntilLive(), ewaApp.waitUntilLive()]);
    // Ewa's app gets its new token while the old one is still valid. It must stay connected
    // without calling `getToken` again, although both old tokens expire at the same time.
    ewaApp.chat.updateToken(await getAccessToken(ewaClient));
    await vi.waitFor(() => expect(getOlaToken.mock.calls).toEqual([[false], [true]]), 5000);
    await olaApp.waitUntilLive();
    expect(ewaApp.room.phase).toBe('live');
    expect(getEwaToken).toHaveBeenCalledTimes(1);
  });

  test('the connection of an app that reads too slowly is closed', async () => {
    await new TestApp(olaClient).waitUntilLive();
    const room = await (await chatServer.rooms).open(SAMPLE_LIVE_ROOM_ID);
    const connection = [...(room?.connections ?? [])].at(-1);
    // Fifty of these frames add up to 50 MB. Nothing is awaited between sending them and checking
    // `isOpen`, so the connection has to be given up during the loop.
    const largeFrame = Buffer.alloc(1_000_000, ' ');
    // The app runs in the same process, so it cannot read anything before this loop ends.
    for (let frameCount = 0; frameCount < 50; frameCount += 1) connection?.send(largeFrame);
    expect(connection?.isOpen).toBe(false);
  });

  test('a repeated report is stored only once', async () => {
    const [olaApp] = await joinRoom();
    // The different ID comes last, so the repeated report has already been sent when the row for 6
    // appears.
    for (const id of [5, 5, 6]) olaApp.chat.report(id);
    await vi.waitFor(async () => {
      const { data } = await testBackend.serviceClient.from('chat_reports').select('message_id');
      expect(data).toEqual([{ message_id: 5 }, { message_id: 6 }]);
    }, 5000);
  });

  test('a banned user can neither send messages nor reconnect', async () => {
    const [olaApp, ewaApp] = await joinRoom();
    const setBan = (bannedUntil: string | null) =>
      testBackend.database.query('update auth.users set banned_until = $1 where id = $2', [
        bannedUntil,
        olaClient.userId,
      ]);
    // `infinity` is a PostgreSQL timestamp later than all others, so the ban lasts until it is set
    // to null. Later tests need Ola's account again.
    await setBan('infinity');
    olaApp.chat.send('Obelga');
    // Serves as a marker: `Obelga` was sent earlier, so once this message has arrived, its absence
    // means that it was refused and is not just late.
    ewaApp.chat.send('Spokój');
    await ewaApp.waitForMessages('Spokój');
    expect(ewaApp.messageTexts).not.toContain('Obelga');
    // This token was issued before the ban and its signature is still valid, so the server has to
    // check the account as well.
    expect(await connectAndSend({ t: 'hello', v: 1, token: olaToken, app: 'android/1' })).toBe('auth_invalid 4002');
    await setBan(null);
  });

  test('the messages from a deleted account stay, but without the name of their author', async () => {
    // This test deletes the account, so it uses one that no other test needs.
    const izaClient = await testBackend.signIn('iza@melvora.test');
    const [olaApp] = await joinRoom();
    const izaApp = new TestApp(izaClient);
    await izaApp.waitUntilLive();
    izaApp.chat.send('Pa pa');
    await olaApp.waitForMessages('Pa pa');
    await izaClient.rpc('delete_own_account');
    await sendCommand({});
    await vi.waitFor(() => expect(olaApp.room.messages.at(-1)).toMatchObject({ a: '~erased', name: 'Usunięte konto' }));
    const { data } = await testBackend.serviceClient.from('chat_messages').select('name').eq('text', 'Pa pa');
    expect(data).toEqual([{ name: '' }]);
  });

  test('deleted messages stay hidden, even if there are more of them than the backend returns at once', async () => {
    await stopChatHttpServer();
    await startChatHttpServer({
      // Limits matching requests to two rows, as if that were the backend's maximum. The three
      // deleted messages then need more than one response.
      fetch: (input, init) => chatBackend.fetch(`${input}`.replace('&or=', '&limit=2&or='), init),
    });
    const [olaApp] = await joinRoom();
    for (const text of ['Raz', 'Dwa', 'Trzy', 'Cztery']) await sendCommand({ say: { name: 'Ala', text } });
    await olaApp.waitForMessages('Raz', 'Dwa', 'Trzy', 'Cztery');
    // `slice` picks the three messages before the first deletion, so the shrinking list does not
    // change the choice. Only `Raz` remains, directly before `Koniec`.
    for (const { id } of olaApp.room.messages.slice(-3)) await sendCommand({ del: [id] });
    await sendCommand({ say: { name: 'Ala', text: 'Koniec' } });
    await olaApp.waitForMessages('Raz', 'Koniec');
  });
});

/**
 * Sends frames over a new connection. Returns the types of the responses, followed by the close code of the connection.
 */
async function connectAndSend(...frames: (object | string | Buffer)[]) {
  const socket = new WebSocket(`ws://127.0.0.1:${port}/v1/ws`);
  const responses: string[] = [];
  // Errors are recorded by their code and other frames by their type. For example, `ready
  // auth_invalid 4002` means that the first frame was accepted, the second was refused, and the
  // connection was then closed with 4002.
  socket.on('message', (data) => responses.push(JSON.parse(String(data)).code ?? JSON.parse(String(data)).t));
  socket.on('open', () => {
    // Sends all frames without waiting for responses. A bad frame can therefore end the connection
    // before a valid `hello` is answered, which is why some cases below expect no `ready`.
    for (const frame of frames) {
      socket.send(typeof frame === 'string' || Buffer.isBuffer(frame) ? frame : JSON.stringify(frame));
    }
  });
  // Nothing here closes the socket, so this waits for the server to do it. Frames that the server
  // accepts would leave the test waiting until its timeout.
  const closeCode = await new Promise<number>((resolve) => socket.on('close', resolve));
  return [...responses, closeCode].join(' ');
}

/**
 * Loaded at module level, because the tables of `test.each` below need the tokens while the tests
 * are being collected, before `beforeAll` runs.
 */
const olaToken = await getAccessToken(olaClient);
const ewaToken = await getAccessToken(ewaClient);
const olaClaims = decodeClaims(olaToken);

test('messages are deleted after one year', async () => {
  // `setMonth` may roll over: 31 March minus 13 months becomes 2 or 3 March of the previous year.
  // That is still more than a year ago, so ages of 13 and 11 months stay on their sides of the
  // limit.
  const createMessage = (id: number, ageMonths: number) => {
    const createdAt = new Date();
    createdAt.setMonth(createdAt.getMonth() - ageMonths);
    return { id, training_id: 101, author: 'a', name: 'Ewa', text: 'Hej', created_at: createdAt.toISOString() };
  };
  const messagesTable = testBackend.serviceClient.from('chat_messages');
  await messagesTable.insert([createMessage(9001, 13), createMessage(9002, 11)]).throwOnError();
  await createChatDatabase(chatBackend).deleteOldData();
  expect((await messagesTable.select('id').eq('training_id', 101)).data).toEqual([{ id: 9002 }]);
});

describe('connecting', () => {
  const helloFrame = { t: 'hello', v: 1, token: olaToken, app: 'android/1' };
  // Both tokens are signed with the real secret and differ from a valid one in a single claim.
  // This one expired in 1970, and the next one names a random session that does not exist.
  const expiredToken = signToken({ ...olaClaims, exp: 1 }, testBackend.jwtSecret);
  const endedSessionToken = signToken({ ...olaClaims, session_id: crypto.randomUUID() }, testBackend.jwtSecret);
  // Cases with these frames expect `ready` first, which shows that the user was accepted and only
  // the room was refused.
  const createJoinFrames = (room: string) => [helloFrame, { t: 'join', room }];

  // Each row holds a name, the frames to send and the expected result. In the WebSocket standard,
  // 1008 means a policy violation and 1009 a message that is too big, while codes from 4000 to
  // 4999 are free for applications.
  test.each<[string, (object | string | Buffer)[], string]>([
    ['an outdated app', [{ ...helloFrame, v: 0 }], 'upgrade_required 4426'],
    ['a user who is not signed in', [{ t: 'join', room: SAMPLE_LIVE_ROOM_ID }], 'not_authenticated 4002'],
    ['a forged token', [{ ...helloFrame, token: signToken(olaClaims, 'forged') }], 'auth_invalid 4002'],
    ['an expired token', [{ ...helloFrame, token: expiredToken }], 'auth_expired 4003'],
    ['a session that has ended', [{ ...helloFrame, token: endedSessionToken }], 'auth_invalid 4002'],
    [
      'a token of another user on an open connection',
      [helloFrame, { t: 'auth', token: ewaToken }],
      'ready auth_invalid 4002',
    ],
    ['a room id with a leading zero', createJoinFrames('0702'), 'ready room_not_found 4004'],
    ['a training that is not live', createJoinFrames('101'), 'ready room_not_found 4004'],
    ['a room whose live training is days away', createJoinFrames('704'), 'ready room_not_open 4004'],
    ['a room whose live training was days ago', createJoinFrames('803'), 'ready room_closed 4004'],
    ['text that is not a frame', ['garbage'], '4010'],
    ['binary data', [Buffer.from('{}')], '4010'],
    ['a frame with missing fields', [helloFrame, { t: 'send', room: SAMPLE_LIVE_ROOM_ID, cid: 'x' }], '4010'],
    ['a frame that is too large', [{ ...helloFrame, app: 'x'.repeat(5000) }], '1009'],
    [
      'too many frames',
      [helloFrame, ...Array(70).fill({ t: 'hide', room: SAMPLE_LIVE_ROOM_ID, a: 'x' })],
      'rate_limited 1008',
    ],
  ])('is rejected for %s', async (_, frames, expectedResponse) => {
    expect(await connectAndSend(...frames)).toBe(expectedResponse);
  });

  test('only loads the first 100 characters of a name', async () => {
    // Nothing resets this name, so Ewa keeps it in the tests that follow.
    await ewaClient
      .from('profiles')
      .update({ last_name: 'N'.repeat(5000) })
      .eq('id', ewaClient.userId);
    const [user] = await createChatDatabase(chatBackend).fetchUsers([decodeClaims(await getAccessToken(ewaClient))]);
    expect(user?.last_name).toHaveLength(100);
  });

  test('still works after another client has requested a wrong path and disconnected immediately', async () => {
    // A raw TCP client can reset the connection right after its request, so the server may be
    // answering a socket that is already broken. An unhandled socket error would end the whole
    // Node process, and the next connection would fail.
    const client = connect(port, '127.0.0.1', () => {
      client.write('GET / HTTP/1.1\r\nHost: chat\r\nConnection: Upgrade\r\nUpgrade: websocket\r\n\r\n');
      client.resetAndDestroy();
    });
    await new TestApp(olaClient).waitUntilLive();
  });

  test('lets the backend verify the tokens if the chat server has no JWT secret', async () => {
    await stopChatHttpServer();
    // The explicit `undefined` replaces the secret, because spreading an object also copies
    // properties that are undefined.
    await startChatHttpServer({ jwtSecret: undefined });
    expect(await connectAndSend({ ...helloFrame, token: signToken(olaClaims, 'forged') })).toBe('auth_invalid 4002');
    await new TestApp(olaClient).waitUntilLive();
  });

  test.each([
    ['down', testBackend.jwtSecret, () => Promise.reject(new TypeError('down'))],
    ['overloaded', undefined, async () => new Response('{}', { status: 429 })],
  ])('does not reject a valid token as invalid while the backend is %s', async (_, jwtSecret, fetch) => {
    await stopChatHttpServer();
    await startChatHttpServer({ jwtSecret, fetch });
    // 1013 tells the client to try again later. With 4002, an outage would look like an invalid
    // token.
    expect(await connectAndSend(helloFrame)).toBe('overloaded 1013');
  });
});

test('all users get a message, even if the response to the request that stored it was lost', async () => {
  await stopChatHttpServer();
  const rejectFirstResponse = vi.fn(() => Promise.reject(new TypeError('down')));
  await startChatHttpServer({
    fetch: async (input, init) => {
      // The request is completed before its response is dropped, so the message is already stored
      // when the server sees the error. Counting the mock's calls limits this to the first write.
      const response = await chatBackend.fetch(input, init);
      return String(input).includes('chat_write') && rejectFirstResponse.mock.calls.length === 0
        ? rejectFirstResponse()
        : response;
    },
  });
  const [olaApp, ewaApp] = await joinRoom();
  olaApp.chat.send('Zgubiona');
  await vi.waitFor(() => expect(olaApp.room.phase).toBe('backoff'));
  // Skips the rest of the delay before reconnecting. The empty `pending` list at the end shows
  // that the app no longer regards its message as unsent.
  olaApp.chat.retryNow();
  await ewaApp.waitForMessages('Zgubiona');
  expect(olaApp.room.pending).toEqual([]);
});

test('a request to the backend fails after a timeout if there is no response', async () => {
  // Must come before the request, because only timers created after this call follow the simulated
  // clock.
  vi.useFakeTimers();
  // Ends only when the caller aborts the request. Without a signal, the promise would stay pending
  // forever.
  const neverRespond = (_: unknown, init?: RequestInit) =>
    new Promise<never>((_, fail) => init?.signal?.addEventListener('abort', () => fail(new Error('aborted'))));
  // The assertion is attached before the clock advances, so the rejection already has a handler
  // when it happens. It is awaited only after the real timers are back, so a failure cannot leave
  // the fake ones active.
  const rejection = expect(
    createChatDatabase({ ...chatBackend, fetch: neverRespond }).room(SAMPLE_LIVE_ROOM_ID),
  ).rejects.toThrow();
  await vi.advanceTimersByTimeAsync(10_000);
  vi.useRealTimers();
  await rejection;
});
