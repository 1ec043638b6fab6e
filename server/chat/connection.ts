import type { WebSocket } from 'ws';
import {
  type ChatErrorCode,
  CLOSE,
  type ServerFrame,
  type SocketCloseCode,
} from '../../src/features/chat/model/protocol.ts';
import type { ChatUser } from './tokenVerifier.ts';

/**
 * A connection is closed when it has more unsent data than this. Otherwise slow devices would fill the server's memory.
 */
const MAX_UNSENT_BYTES = 1_000_000;

const CLOSE_CODE_BY_ERROR: Record<ChatErrorCode, SocketCloseCode> = {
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

/**
 * Maximum number of frames within `RATE_LIMIT_PERIOD_MS`. After a reconnect, the app can send up to 40 frames at once.
 */
const MAX_FRAMES_PER_PERIOD = 60;
const RATE_LIMIT_PERIOD_MS = 10_000;
/** The longest delay that `setTimeout` supports. With a longer delay, it would call the callback immediately. */
const MAX_TIMEOUT_MS = 2 ** 31 - 1;

/** The WebSocket connection to one app. */
export class Connection {
  /** The signed-in user. Null until their access token has been verified. */
  person: ChatUser | null = null;
  private readonly socket: WebSocket;
  private tokenExpiryTimer?: NodeJS.Timeout;
  /** Number of frames that the app has sent since `ratePeriodStartedAt`. */
  private frames = 0;
  private ratePeriodStartedAt = 0;
  private hasRespondedToPing = true;

  constructor(socket: WebSocket) {
    this.socket = socket;
    socket.on('close', () => clearTimeout(this.tokenExpiryTimer));
    socket.on('pong', () => {
      this.hasRespondedToPing = true;
    });
  }

  /**
   * Sets the user. When their access token expires, the connection is closed, unless the app has sent a newer token.
   */
  setUser(user: ChatUser) {
    this.person = user;
    clearTimeout(this.tokenExpiryTimer);
    const tokenLifetimeMs = Math.min(user.expiresAt - Date.now(), MAX_TIMEOUT_MS);
    this.tokenExpiryTimer = setTimeout(() => this.closeWithError('auth_expired'), tokenLifetimeMs);
  }

  /** Counts a frame from the app. If there were too many frames, closes the connection and returns true. */
  exceedsRateLimit(): boolean {
    const now = Date.now();
    if (now - this.ratePeriodStartedAt > RATE_LIMIT_PERIOD_MS) {
      this.frames = 0;
      this.ratePeriodStartedAt = now;
    }
    this.frames += 1;
    if (this.frames > MAX_FRAMES_PER_PERIOD) this.closeWithError('rate_limited', RATE_LIMIT_PERIOD_MS);
    return this.frames > MAX_FRAMES_PER_PERIOD;
  }

  /** Sends a ping. If the app has not responded to the previous ping, closes the connection instead. */
  probe() {
    if (!this.hasRespondedToPing) return this.terminate();
    this.hasRespondedToPing = false;
    this.socket.ping();
  }

  get isOpen() {
    return this.socket.readyState === this.socket.OPEN;
  }

  /** If a frame is sent to many connections, pass it as a `Buffer`, so that it is only encoded once. */
  send(frame: ServerFrame | Buffer) {
    if (!this.isOpen) return;
    if (this.socket.bufferedAmount > MAX_UNSENT_BYTES) return this.socket.terminate();
    this.socket.send(Buffer.isBuffer(frame) ? frame : JSON.stringify(frame), { binary: false });
  }

  /** Tells the app the reason, and closes the connection. The app can reconnect after `retryInMs`. */
  closeWithError(code: ChatErrorCode, retryInMs?: number) {
    this.send({ t: 'error', code, fatal: true, ...(retryInMs !== undefined && { retryInMs: Math.round(retryInMs) }) });
    this.close(CLOSE_CODE_BY_ERROR[code]);
  }

  /** After a random delay, the app reconnects and sends all unconfirmed messages again. */
  closeAsOverloaded = () => this.closeWithError('overloaded', 1_000 + Math.random() * 19_000);
  close = (code: SocketCloseCode) => this.socket.close(code);
  terminate = () => this.socket.terminate();
}
