import {
  CLOSE,
  type ClientFrame,
  MIN_PROTOCOL_VERSION,
  TICK_SILENCE_MS,
} from '../../src/features/chat/model/protocol.ts';
import type { Guest } from './guest.ts';
import type { Person, TokenFault } from './identify.ts';
import type { Room } from './room.ts';
import type { Rooms } from './rooms.ts';

type Frame<T extends ClientFrame['t']> = Extract<ClientFrame, { t: T }>;

/** Who comes in, and what they may do inside. */
export class Door {
  /** Everybody sits in one place: where she came last. */
  private readonly places = new Map<string, Guest>();
  private readonly roomOf = new WeakMap<Guest, Room>();
  private readonly identify: (token: unknown) => Promise<Person | TokenFault>;
  private readonly rooms: Rooms;

  constructor(identify: Door['identify'], rooms: Rooms) {
    this.identify = identify;
    this.rooms = rooms;
  }

  async take(guest: Guest, frame: Exclude<ClientFrame, { t: 'ping' }>) {
    if (frame.t === 'hello') return this.greet(guest, frame);
    const { person } = guest;
    if (!person) return guest.refuse('not_authenticated');
    if (frame.t === 'auth') return this.renew(guest, person, frame);
    if (frame.t === 'join') return this.admit(guest, person, frame);
    const room = this.roomOf.get(guest);
    if (!room || room.id !== frame.room) {
      if (frame.t === 'send') guest.send({ t: 'nack', cid: frame.cid, reason: 'not_joined' });
      return;
    }
    if (frame.t === 'send') return room.write(guest, person, frame);
    if (frame.t === 'react') return room.react(guest, person, frame.kind);
    return room.report(person, frame.t === 'report' ? { message_id: frame.id } : { author: frame.a });
  }

  leave(guest: Guest) {
    const { person } = guest;
    if (person && this.places.get(person.id) === guest) this.places.delete(person.id);
    this.roomOf.get(guest)?.leave(guest);
    this.roomOf.delete(guest);
  }

  private async greet(guest: Guest, { v, token }: Frame<'hello'>) {
    if (guest.person) return guest.close(CLOSE.protocolError);
    if (v < MIN_PROTOCOL_VERSION) return guest.refuse('upgrade_required');
    const person = await this.identify(token);
    if (typeof person === 'string') return guest.refuse(person);
    guest.isKnownAs(person);
    guest.send({ t: 'ready', tickMs: TICK_SILENCE_MS });
  }

  private async renew(guest: Guest, { id }: Person, { token }: Frame<'auth'>) {
    const person = await this.identify(token);
    if (typeof person === 'string') return guest.refuse(person);
    if (person.id !== id) return guest.refuse('auth_invalid');
    guest.isKnownAs(person);
  }

  private async admit(guest: Guest, person: Person, frame: Frame<'join'>) {
    const room = await this.rooms.open(frame.room);
    if (!room) return guest.refuse('room_not_found');
    const refused = room.refuses(person);
    if (refused) return guest.refuse(refused.code, refused.retryInMs);
    if (!guest.isHere) return; // gone while the room was read
    const left = this.roomOf.get(guest);
    if (left !== room) left?.leave(guest);
    this.roomOf.set(guest, room);
    room.join(guest, person);
    const before = this.places.get(person.id);
    this.places.set(person.id, guest);
    if (!before || before === guest) return;
    before.refuse('replaced');
    this.leave(before);
  }
}
