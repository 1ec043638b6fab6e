import type { WebSocket } from 'ws';
import { CLOSE, type CloseCode, type ErrorCode, type ServerFrame } from '../../src/features/chat/model/protocol.ts';
import type { Person } from './identify.ts';

/** Whoever reads too slowly for so much is cut, or the messages for her would fill the memory. */
const MAX_WAITING_BYTES = 1_000_000;

const CLOSE_AFTER: Record<ErrorCode, CloseCode> = {
  not_authenticated: CLOSE.authInvalid,
  auth_invalid: CLOSE.authInvalid,
  auth_expired: CLOSE.authExpired,
  upgrade_required: CLOSE.upgradeRequired,
  room_not_found: CLOSE.roomUnavailable,
  room_not_open: CLOSE.roomUnavailable,
  room_closed: CLOSE.roomUnavailable,
  replaced: CLOSE.replaced,
  rate_limited: CLOSE.policy,
  overloaded: CLOSE.tryLater,
};

/** After a drop an honest phone sends up to 40 at once. */
const MAX_FRAMES = 60;
const FRAMES_MS = 10_000;
/** A longer timer would run out at once. */
const MAX_TIMER_MS = 2 ** 31 - 1;

/** One socket, and who sits there. */
export class Guest {
  person: Person | null = null;
  private readonly socket: WebSocket;
  private expiry?: NodeJS.Timeout;
  private frames = 0;
  private framesSince = 0;
  private isAlive = true;

  constructor(socket: WebSocket) {
    this.socket = socket;
    socket.on('close', () => clearTimeout(this.expiry));
    socket.on('pong', () => {
      this.isAlive = true;
    });
  }

  /** Until her token runs out; a newer one comes in time. */
  isKnownAs(person: Person) {
    this.person = person;
    clearTimeout(this.expiry);
    const left = Math.min(person.expiresAt - Date.now(), MAX_TIMER_MS);
    this.expiry = setTimeout(() => this.refuse('auth_expired'), left);
  }

  isFlooding(): boolean {
    const now = Date.now();
    if (now - this.framesSince > FRAMES_MS) {
      this.frames = 0;
      this.framesSince = now;
    }
    this.frames += 1;
    if (this.frames > MAX_FRAMES) this.refuse('rate_limited', FRAMES_MS);
    return this.frames > MAX_FRAMES;
  }

  /** Cuts a line that has said nothing since the last time. */
  probe() {
    if (!this.isAlive) return this.cut();
    this.isAlive = false;
    this.socket.ping();
  }

  get isHere() {
    return this.socket.readyState === this.socket.OPEN;
  }

  /** What goes to everybody comes as bytes, made once. */
  send(frame: ServerFrame | Buffer) {
    if (!this.isHere) return;
    if (this.socket.bufferedAmount > MAX_WAITING_BYTES) return this.socket.terminate();
    this.socket.send(Buffer.isBuffer(frame) ? frame : JSON.stringify(frame), { binary: false });
  }

  refuse(code: ErrorCode, retryInMs?: number) {
    this.send({ t: 'error', code, fatal: true, ...(retryInMs !== undefined && { retryInMs: Math.round(retryInMs) }) });
    this.close(CLOSE_AFTER[code]);
  }

  /** Her phone comes back by itself, and sends again whatever got no answer. */
  sendAway = () => this.refuse('overloaded', 1_000 + Math.random() * 19_000);
  close = (code: CloseCode) => this.socket.close(code);
  cut = () => this.socket.terminate();
}
