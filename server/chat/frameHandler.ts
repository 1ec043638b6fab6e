import {
  CLOSE,
  type ClientFrame,
  MIN_PROTOCOL_VERSION,
  TICK_SILENCE_MS,
} from '../../src/features/chat/model/protocol.ts';
import type { Connection } from './connection.ts';
import type { Room } from './room.ts';
import type { Rooms } from './rooms.ts';
import type { Person, TokenError } from './tokenVerifier.ts';

type Frame<T extends ClientFrame['t']> = Extract<ClientFrame, { t: T }>;

/** Handles the frames that the apps send: it signs their users in and lets them into the rooms. */
export class FrameHandler {
  /** The connection with which each user last joined a room. Their earlier connection is closed. */
  private readonly connectionByUserId = new Map<string, Connection>();
  private readonly roomByConnection = new WeakMap<Connection, Room>();
  private readonly verifyToken: (token: unknown) => Promise<Person | TokenError>;
  private readonly rooms: Rooms;

  constructor(verifyToken: FrameHandler['verifyToken'], rooms: Rooms) {
    this.verifyToken = verifyToken;
    this.rooms = rooms;
  }

  async handleFrame(connection: Connection, frame: Exclude<ClientFrame, { t: 'ping' }>) {
    if (frame.t === 'hello') return this.handleHello(connection, frame);
    const { person } = connection;
    if (!person) return connection.closeWithError('not_authenticated');
    if (frame.t === 'auth') return this.handleAuth(connection, person, frame);
    if (frame.t === 'join') return this.handleJoin(connection, person, frame);
    const room = this.roomByConnection.get(connection);
    if (!room || room.id !== frame.room) {
      if (frame.t === 'send') connection.send({ t: 'nack', cid: frame.cid, reason: 'not_joined' });
      return;
    }
    if (frame.t === 'send') return room.receiveMessage(connection, person, frame);
    if (frame.t === 'react') return room.react(connection, person, frame.kind);
    return room.report(person, frame.t === 'report' ? { message_id: frame.id } : { author: frame.a });
  }

  /** Takes a closed connection out of its room. */
  leave(connection: Connection) {
    const { person } = connection;
    if (person && this.connectionByUserId.get(person.id) === connection) this.connectionByUserId.delete(person.id);
    this.roomByConnection.get(connection)?.leave(connection);
    this.roomByConnection.delete(connection);
  }

  private async handleHello(connection: Connection, { v, token }: Frame<'hello'>) {
    if (connection.person) return connection.close(CLOSE.protocolError);
    if (v < MIN_PROTOCOL_VERSION) return connection.closeWithError('upgrade_required');
    const person = await this.verifyToken(token);
    if (typeof person === 'string') return connection.closeWithError(person);
    connection.setPerson(person);
    connection.send({ t: 'ready', tickMs: TICK_SILENCE_MS });
  }

  private async handleAuth(connection: Connection, { id }: Person, { token }: Frame<'auth'>) {
    const person = await this.verifyToken(token);
    if (typeof person === 'string') return connection.closeWithError(person);
    if (person.id !== id) return connection.closeWithError('auth_invalid');
    connection.setPerson(person);
  }

  private async handleJoin(connection: Connection, person: Person, frame: Frame<'join'>) {
    const room = await this.rooms.open(frame.room);
    if (!room) return connection.closeWithError('room_not_found');
    const error = room.getJoinError(person);
    if (error) return connection.closeWithError(error.code, error.retryInMs);
    if (!connection.isOpen) return; // The app has disconnected while the room was loaded.
    const previousRoom = this.roomByConnection.get(connection);
    if (previousRoom !== room) previousRoom?.leave(connection);
    this.roomByConnection.set(connection, room);
    room.join(connection, person);
    const previousConnection = this.connectionByUserId.get(person.id);
    this.connectionByUserId.set(person.id, connection);
    if (!previousConnection || previousConnection === connection) return;
    previousConnection.closeWithError('replaced');
    this.leave(previousConnection);
  }
}
