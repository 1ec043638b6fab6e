import type { WebSocket } from 'ws';
import { CLOSE, type CloseCode, type ErrorCode, type ServerFrame } from '../../src/features/chat/model/protocol.ts';
import type { Person } from './tokenVerifier.ts';

/** A connection with more unsent data is closed. Otherwise the data for slow devices would fill the server's memory. */
const MAX_UNSENT_BYTES = 1_000_000;

const CLOSE_CODE_BY_ERROR: Record<ErrorCode, CloseCode> = {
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

/** Maximum number of frames within `RATE_LIMIT_PERIOD_MS`. After a reconnect, the app can send up to 40 at once. */
const MAX_FRAMES = 60;
const RATE_LIMIT_PERIOD_MS = 10_000;
/** The longest delay of `setTimeout`. With a longer one, it would run its callback at once. */
const MAX_TIMEOUT_MS = 2 ** 31 - 1;

/** The WebSocket connection of one app. */
export class Connection {
  /** The signed-in user. Null until their access token has been verified. */
  person: Person | null = null;
  private readonly socket: WebSocket;
  private tokenExpiryTimer?: NodeJS.Timeout;
  /** Number of frames since `frameCountStartedAt`. */
  private frames = 0;
  private frameCountStartedAt = 0;
  private hasRespondedToPing = true;

  constructor(socket: WebSocket) {
    this.socket = socket;
    socket.on('close', () => clearTimeout(this.tokenExpiryTimer));
    socket.on('pong', () => {
      this.hasRespondedToPing = true;
    });
  }

  /** Sets the user. The connection is closed when their token expires, unless the app sends a newer one before. */
  setPerson(person: Person) {
    this.person = person;
    clearTimeout(this.tokenExpiryTimer);
    const remainingMs = Math.min(person.expiresAt - Date.now(), MAX_TIMEOUT_MS);
    this.tokenExpiryTimer = setTimeout(() => this.closeWithError('auth_expired'), remainingMs);
  }

  /** Counts one frame. Returns true and closes the connection when there were too many frames. */
  exceedsRateLimit(): boolean {
    const now = Date.now();
    if (now - this.frameCountStartedAt > RATE_LIMIT_PERIOD_MS) {
      this.frames = 0;
      this.frameCountStartedAt = now;
    }
    this.frames += 1;
    if (this.frames > MAX_FRAMES) this.closeWithError('rate_limited', RATE_LIMIT_PERIOD_MS);
    return this.frames > MAX_FRAMES;
  }

  /** Sends a ping, or closes the connection if the previous ping has no answer. */
  probe() {
    if (!this.hasRespondedToPing) return this.terminate();
    this.hasRespondedToPing = false;
    this.socket.ping();
  }

  get isOpen() {
    return this.socket.readyState === this.socket.OPEN;
  }

  /** A frame that goes to many connections is passed as a `Buffer`, so that it is encoded only once. */
  send(frame: ServerFrame | Buffer) {
    if (!this.isOpen) return;
    if (this.socket.bufferedAmount > MAX_UNSENT_BYTES) return this.socket.terminate();
    this.socket.send(Buffer.isBuffer(frame) ? frame : JSON.stringify(frame), { binary: false });
  }

  /** Closes the connection and tells the app why. The app may reconnect after `retryInMs`. */
  closeWithError(code: ErrorCode, retryInMs?: number) {
    this.send({ t: 'error', code, fatal: true, ...(retryInMs !== undefined && { retryInMs: Math.round(retryInMs) }) });
    this.close(CLOSE_CODE_BY_ERROR[code]);
  }

  /** After the random delay, the app reconnects and sends all messages again that have no answer yet. */
  closeAsOverloaded = () => this.closeWithError('overloaded', 1_000 + Math.random() * 19_000);
  close = (code: CloseCode) => this.socket.close(code);
  terminate = () => this.socket.terminate();
}
