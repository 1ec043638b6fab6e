import {
  CLOSE,
  type ClientFrame,
  MIN_PROTOCOL_VERSION,
  TICK_SILENCE_MS,
} from '../../src/features/chat/model/protocol.ts';
import type { Connection } from './connection.ts';
import type { Room } from './room.ts';
import type { Rooms } from './rooms.ts';
import type { ChatUser, TokenError } from './tokenVerifier.ts';

type ClientFrameOfType<T extends ClientFrame['t']> = Extract<ClientFrame, { t: T }>;

/**
 * Handles the frames from the apps: verifies their users, lets them join rooms, and passes other frames to the room.
 */
export class FrameHandler {
  /** The connection with which each user has last joined a room. Their earlier connection is closed. */
  private readonly connectionByUserId = new Map<string, Connection>();
  private readonly roomByConnection = new WeakMap<Connection, Room>();
  private readonly verifyToken: (token: unknown) => Promise<ChatUser | TokenError>;
  private readonly rooms: Rooms;

  constructor(verifyToken: FrameHandler['verifyToken'], rooms: Rooms) {
    this.verifyToken = verifyToken;
    this.rooms = rooms;
  }

  async handleFrame(connection: Connection, frame: Exclude<ClientFrame, { t: 'ping' }>) {
    if (frame.t === 'hello') return this.handleHello(connection, frame);
    const { person: user } = connection;
    if (!user) return connection.closeWithError('not_authenticated');
    if (frame.t === 'auth') return this.handleAuth(connection, user, frame);
    if (frame.t === 'join') return this.handleJoin(connection, user, frame);
    const room = this.roomByConnection.get(connection);
    if (!room || room.id !== frame.room) {
      if (frame.t === 'send') connection.send({ t: 'nack', cid: frame.cid, reason: 'not_joined' });
      return;
    }
    if (frame.t === 'send') return room.receiveMessage(connection, user, frame);
    if (frame.t === 'react') return room.react(connection, user, frame.kind);
    return room.report(user, frame.t === 'report' ? { message_id: frame.id } : { author: frame.a });
  }

  /** Removes a closed connection from its room. */
  leave(connection: Connection) {
    const { person: user } = connection;
    if (user && this.connectionByUserId.get(user.id) === connection) this.connectionByUserId.delete(user.id);
    this.roomByConnection.get(connection)?.leave(connection);
    this.roomByConnection.delete(connection);
  }

  private async handleHello(connection: Connection, { v, token }: ClientFrameOfType<'hello'>) {
    if (connection.person) return connection.close(CLOSE.protocolError);
    if (v < MIN_PROTOCOL_VERSION) return connection.closeWithError('upgrade_required');
    const user = await this.verifyToken(token);
    if (typeof user === 'string') return connection.closeWithError(user);
    connection.setUser(user);
    connection.send({ t: 'ready', tickMs: TICK_SILENCE_MS });
  }

  private async handleAuth(connection: Connection, { id }: ChatUser, { token }: ClientFrameOfType<'auth'>) {
    const user = await this.verifyToken(token);
    if (typeof user === 'string') return connection.closeWithError(user);
    if (user.id !== id) return connection.closeWithError('auth_invalid');
    connection.setUser(user);
  }

  private async handleJoin(connection: Connection, user: ChatUser, frame: ClientFrameOfType<'join'>) {
    const room = await this.rooms.open(frame.room);
    if (!room) return connection.closeWithError('room_not_found');
    const joinError = room.getJoinError(user);
    if (joinError) return connection.closeWithError(joinError.code, joinError.retryInMs);
    if (!connection.isOpen) return; // The app has disconnected while the room was being loaded.
    const previousRoom = this.roomByConnection.get(connection);
    if (previousRoom !== room) previousRoom?.leave(connection);
    this.roomByConnection.set(connection, room);
    room.join(connection, user);
    const previousConnection = this.connectionByUserId.get(user.id);
    this.connectionByUserId.set(user.id, connection);
    if (!previousConnection || previousConnection === connection) return;
    previousConnection.closeWithError('replaced');
    this.leave(previousConnection);
  }
}
