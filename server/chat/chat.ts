import type { Server } from 'node:http';
import { type WebSocket, WebSocketServer } from 'ws';
import {
  CLOSE,
  type ClientFrame,
  MAX_CLIENT_FRAME_BYTES,
  TICK_SILENCE_MS,
  WS_PATH,
} from '../../src/features/chat/model/protocol.ts';
import { type ChatBackend, createChatDatabase } from './chatDatabase.ts';
import { Connection } from './connection.ts';
import { FrameHandler } from './frameHandler.ts';
import { readClientFrame } from './readClientFrame.ts';
import { Rooms } from './rooms.ts';
import { createTokenVerifier } from './tokenVerifier.ts';

/** A connection is closed if the app does not send a `hello` frame within this time. */
const HELLO_TIMEOUT_MS = 10_000;
const ROOM_REFRESH_INTERVAL_MS = 5_000;
const PING_INTERVAL_MS = 30_000;
const CLEANUP_INTERVAL_MS = 3_600_000;
/**
 * Before a restart, the server asks all apps to reconnect after a random delay, so that they don't all reconnect at
 * once. The longest possible delay is this value multiplied by the number of connections.
 */
const RECONNECT_SPREAD_MS_PER_CONNECTION = 1;

/**
 * Starts the chat for live trainings on an HTTP server. Apps can connect before the backend is ready. Their frames are
 * handled as soon as it is.
 */
export function startChatServer(httpServer: Server, backendPromise: Promise<ChatBackend>) {
  const connections = new Set<Connection>();
  const webSocketServer = new WebSocketServer({ noServer: true, path: WS_PATH, maxPayload: MAX_CLIENT_FRAME_BYTES });
  const servicesPromise = backendPromise.then((backend) => {
    const database = createChatDatabase(backend);
    const rooms = new Rooms(database, backend.serviceKey);
    return { database, rooms, frameHandler: new FrameHandler(createTokenVerifier(backend, database), rooms) };
  });

  async function handleFrame(connection: Connection, frame: Exclude<ClientFrame, { t: 'ping' }>) {
    try {
      if (connection.isOpen) await (await servicesPromise).frameHandler.handleFrame(connection, frame);
    } catch (error) {
      console.error('chat', error);
      connection.closeAsOverloaded();
    }
  }

  function handleNewSocket(socket: WebSocket) {
    const connection = new Connection(socket);
    connections.add(connection);
    const helloTimer = setTimeout(() => connection.close(CLOSE.helloTimeout), HELLO_TIMEOUT_MS);
    // Without this listener, an error in one socket would stop the server. A `close` event follows each error.
    socket.on('error', () => {});
    socket.on('close', async () => {
      clearTimeout(helloTimer);
      connections.delete(connection);
      (await servicesPromise).frameHandler.leave(connection);
    });
    // The frames from one connection are handled one after another. Otherwise a `join` frame would be handled while the
    // token from the `hello` frame is still being checked.
    let previousFrameHandled = servicesPromise.then(() => {});
    socket.on('message', (data, isBinary) => {
      if (!connection.isOpen || connection.exceedsRateLimit()) return;
      const frame = isBinary ? null : readClientFrame(String(data));
      if (!frame) return connection.close(CLOSE.protocolError);
      // A ping is answered at once, without waiting for earlier frames.
      if (frame.t === 'ping') return connection.send({ t: 'pong' });
      if (frame.t === 'hello') clearTimeout(helloTimer);
      previousFrameHandled = previousFrameHandled.then(() => handleFrame(connection, frame));
    });
  }

  httpServer.on('upgrade', (request, stream, head) => {
    webSocketServer.handleUpgrade(request, stream, head, handleNewSocket);
  });

  const intervalTimers = [
    setInterval(async () => {
      for (const room of await (await servicesPromise).rooms.all()) room.tick();
    }, TICK_SILENCE_MS),
    setInterval(async () => (await servicesPromise).rooms.refresh(), ROOM_REFRESH_INTERVAL_MS),
    setInterval(() => {
      for (const connection of connections) connection.probe();
    }, PING_INTERVAL_MS),
    setInterval(async () => (await servicesPromise).database.deleteOldData().catch(console.error), CLEANUP_INTERVAL_MS),
  ];

  return {
    rooms: servicesPromise.then(({ rooms }) => rooms),
    /**
     * Asks the apps to reconnect later, closes all connections, and stores the messages that are still in the queue.
     */
    async close() {
      for (const timer of intervalTimers) clearInterval(timer);
      const retryInMs = Math.max(2_000, connections.size * RECONNECT_SPREAD_MS_PER_CONNECTION);
      for (const connection of connections) {
        connection.send({ t: 'bye', retryInMs });
        connection.close(CLOSE.restart);
      }
      for (const room of await (await servicesPromise).rooms.all()) await room.settle();
    },
  };
}
