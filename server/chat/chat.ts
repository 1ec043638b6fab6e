import type { Server } from 'node:http';
import { WebSocketServer } from 'ws';
import { CLOSE, MAX_CLIENT_FRAME_BYTES, TICK_SILENCE_MS, WS_PATH } from '../../src/features/chat/model/protocol.ts';
import { Door } from './door.ts';
import { readClientFrame } from './frames.ts';
import { Guest } from './guest.ts';
import { tokenReader } from './identify.ts';
import { Rooms } from './rooms.ts';
import { type ChatBackend, openTables } from './tables.ts';

const HELLO_MS = 10_000;
const REFRESH_MS = 5_000;
const PING_MS = 30_000;
const FORGET_MS = 3_600_000;
/** For each guest, so that not all come back at the same moment. */
const RETURN_MS = 1;

/** The chat of the live rooms. It can be called before its backend is there: the first guests wait. */
export function openChat(server: Server, ready: Promise<ChatBackend>) {
  const guests = new Set<Guest>();
  const sockets = new WebSocketServer({ noServer: true, path: WS_PATH, maxPayload: MAX_CLIENT_FRAME_BYTES });
  const inside = ready.then((backend) => {
    const tables = openTables(backend);
    const rooms = new Rooms(tables, backend.serviceKey);
    return { tables, rooms, door: new Door(tokenReader(backend, tables), rooms) };
  });

  server.on('upgrade', (request, stream, head) => {
    sockets.handleUpgrade(request, stream, head, (socket) => {
      const guest = new Guest(socket);
      guests.add(guest);
      const hello = setTimeout(() => guest.close(CLOSE.helloTimeout), HELLO_MS);
      socket.on('error', () => {}); // a close follows
      socket.on('close', async () => {
        clearTimeout(hello);
        guests.delete(guest);
        (await inside).door.leave(guest);
      });
      // one after the other: `join` comes while the token of `hello` is still being checked
      let last = inside.then(() => {});
      socket.on('message', (data, isBinary) => {
        if (!guest.isHere || guest.isFlooding()) return;
        const frame = isBinary ? null : readClientFrame(String(data));
        if (!frame) return guest.close(CLOSE.protocolError);
        if (frame.t === 'ping') return guest.send({ t: 'pong' }); // whatever else has to wait
        if (frame.t === 'hello') clearTimeout(hello);
        last = last.then(async () => {
          try {
            if (guest.isHere) await (await inside).door.take(guest, frame);
          } catch (error) {
            console.error('chat', error);
            guest.sendAway();
          }
        });
      });
    });
  });

  const timers = [
    setInterval(async () => {
      for (const room of await (await inside).rooms.all()) room.tick();
    }, TICK_SILENCE_MS),
    setInterval(async () => (await inside).rooms.refresh(), REFRESH_MS),
    setInterval(() => {
      for (const guest of guests) guest.probe();
    }, PING_MS),
    setInterval(async () => (await inside).tables.forgetOld().catch(console.error), FORGET_MS),
  ];

  return {
    rooms: inside.then(({ rooms }) => rooms),
    /** Sends everybody away to come back soon, and stores what was said. */
    async close() {
      for (const timer of timers) clearInterval(timer);
      const retryInMs = Math.max(2_000, guests.size * RETURN_MS);
      for (const guest of guests) {
        guest.send({ t: 'bye', retryInMs });
        guest.close(CLOSE.restart);
      }
      for (const room of await (await inside).rooms.all()) await room.settle();
    },
  };
}
