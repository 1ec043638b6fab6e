import type { Server } from 'node:http';
import { WebSocketServer } from 'ws';
import { CLOSE, MAX_CLIENT_FRAME_BYTES, TICK_SILENCE_MS, WS_PATH } from '../../src/features/chat/model/protocol.ts';
import { type ChatBackend, createChatDatabase } from './chatDatabase.ts';
import { Connection } from './connection.ts';
import { FrameHandler } from './frameHandler.ts';
import { readClientFrame } from './readClientFrame.ts';
import { Rooms } from './rooms.ts';
import { createTokenVerifier } from './tokenVerifier.ts';

/** A connection is closed when the app sends no `hello` frame within this time. */
const HELLO_TIMEOUT_MS = 10_000;
const ROOM_REFRESH_INTERVAL_MS = 5_000;
const PING_INTERVAL_MS = 30_000;
const CLEANUP_INTERVAL_MS = 3_600_000;
/**
 * Before a restart, the server tells the apps to reconnect at random moments, so that they don't all reconnect at once.
 * This is the length of that period, for each open connection.
 */
const RECONNECT_SPREAD_MS_PER_CONNECTION = 1;

/**
 * Starts the chat of the live rooms on an HTTP server. Apps can connect before the backend is ready: their frames wait
 * until then.
 */
export function startChatServer(server: Server, backendReady: Promise<ChatBackend>) {
  const connections = new Set<Connection>();
  const sockets = new WebSocketServer({ noServer: true, path: WS_PATH, maxPayload: MAX_CLIENT_FRAME_BYTES });
  const services = backendReady.then((backend) => {
    const database = createChatDatabase(backend);
    const rooms = new Rooms(database, backend.serviceKey);
    return { database, rooms, frameHandler: new FrameHandler(createTokenVerifier(backend, database), rooms) };
  });

  server.on('upgrade', (request, stream, head) => {
    sockets.handleUpgrade(request, stream, head, (socket) => {
      const connection = new Connection(socket);
      connections.add(connection);
      const helloTimer = setTimeout(() => connection.close(CLOSE.helloTimeout), HELLO_TIMEOUT_MS);
      // Without this listener, an error of one socket would stop the server. The event `close` follows each error.
      socket.on('error', () => {});
      socket.on('close', async () => {
        clearTimeout(helloTimer);
        connections.delete(connection);
        (await services).frameHandler.leave(connection);
      });
      // The frames of a connection are handled one after another. Otherwise `join` would be handled while the token of
      // `hello` is still being checked.
      let lastFrameHandled = services.then(() => {});
      socket.on('message', (data, isBinary) => {
        if (!connection.isOpen || connection.exceedsRateLimit()) return;
        const frame = isBinary ? null : readClientFrame(String(data));
        if (!frame) return connection.close(CLOSE.protocolError);
        if (frame.t === 'ping') return connection.send({ t: 'pong' }); // A ping does not wait for earlier frames.
        if (frame.t === 'hello') clearTimeout(helloTimer);
        lastFrameHandled = lastFrameHandled.then(async () => {
          try {
            if (connection.isOpen) await (await services).frameHandler.handleFrame(connection, frame);
          } catch (error) {
            console.error('chat', error);
            connection.closeAsOverloaded();
          }
        });
      });
    });
  });

  const timers = [
    setInterval(async () => {
      for (const room of await (await services).rooms.all()) room.tick();
    }, TICK_SILENCE_MS),
    setInterval(async () => (await services).rooms.refresh(), ROOM_REFRESH_INTERVAL_MS),
    setInterval(() => {
      for (const connection of connections) connection.probe();
    }, PING_INTERVAL_MS),
    setInterval(async () => (await services).database.deleteOldData().catch(console.error), CLEANUP_INTERVAL_MS),
  ];

  return {
    rooms: services.then(({ rooms }) => rooms),
    /** Closes all connections, asks the apps to reconnect later, and stores the messages that are still waiting. */
    async close() {
      for (const timer of timers) clearInterval(timer);
      const retryInMs = Math.max(2_000, connections.size * RECONNECT_SPREAD_MS_PER_CONNECTION);
      for (const connection of connections) {
        connection.send({ t: 'bye', retryInMs });
        connection.close(CLOSE.restart);
      }
      for (const room of await (await services).rooms.all()) await room.settle();
    },
  };
}
