import {
  type BatchFrame,
  type ClientFrame,
  REACTION_KINDS,
  type ReactionCounts,
  type TickFrame,
} from '../../src/features/chat/model/protocol.ts';
import { Desk, type Filed } from './desk.ts';
import type { Guest } from './guest.ts';
import type { Person } from './identify.ts';
import { type Entry, MessageLog, toMessage } from './log.ts';
import { type News, Outbox } from './outbox.ts';
import { authorKey, cleanText, closedDoor, reachedEnd, refusal } from './rules.ts';
import type { RoomRecord, Tables } from './tables.ts';
import { Waits } from './waits.ts';

/** What came in this time leaves together; in a large room a batch takes longer. */
const STEP_MS = 200;
const GUESTS_PER_MS = 20;

/** One live room: who is there, and what was said. */
export class Room {
  readonly id: string;
  readonly guests = new Set<Guest>();
  private readonly outbox = new Outbox();
  private record: RoomRecord;
  private endedAt: string | null;
  private readonly log: MessageLog;
  private readonly tables: Tables;
  private readonly secret: string;
  private readonly desk: Desk;
  private readonly writeWaits = new Waits();
  private readonly reactWaits = new Waits();
  /** Of the last batch that left. */
  private rev = 1;
  private timer: NodeJS.Timeout | null = null;
  private step: Promise<void> | null = null;
  private steppedAt = 0;

  private constructor(id: string, record: RoomRecord, log: MessageLog, tables: Tables, secret: string) {
    this.id = id;
    this.record = record;
    this.endedAt = reachedEnd(record.day, Date.now());
    this.log = log;
    this.tables = tables;
    this.secret = secret;
    this.desk = new Desk(id, tables);
  }

  static async open(id: string, tables: Tables, secret: string): Promise<Room | null> {
    const record = await tables.room(id);
    if (!record) return null;
    const log = new MessageLog(await tables.newestMessages(id));
    log.follow(await tables.lostMessages(id, log.firstId));
    return new Room(id, record, log, tables, secret);
  }

  // ---- the door

  /** Why she cannot come in. A live that left the catalogue goes on for those who had begun its programme. */
  refuses({ programIds }: Person) {
    const { day } = this.record;
    if (!day.isPublic && !programIds.includes(day.programId)) return { code: 'room_not_found' as const };
    return closedDoor(day, Date.now());
  }

  join(guest: Guest, person: Person) {
    this.guests.add(guest);
    const { settings, isClosed } = this.record;
    const head = JSON.stringify({
      t: 'joined',
      room: this.id,
      you: {
        a: authorKey(this.id, person, this.secret),
        sendInMs: this.writeWaits.left(person.id),
        reactInMs: this.reactWaits.left(person.id),
      },
      state: { settings, endedAt: this.endedAt, chatClosed: isClosed },
      viewers: this.guests.size,
      rev: this.rev,
    });
    guest.send(Buffer.from(`${head.slice(0, -1)},"messages":${this.log.text}}`));
    const messages = this.log.deletedOf(person.id);
    if (messages.length > 0) guest.send({ t: 'own', room: this.id, messages });
    this.wake();
  }

  leave(guest: Guest) {
    if (this.guests.delete(guest)) this.wake();
  }

  get settings() {
    return this.record.settings;
  }

  /** Whether anything can be written. */
  get isOpen() {
    return !this.record.isClosed && !this.endedAt && Date.now() < this.record.day.endsAt;
  }

  // ---- what the guests do

  /** A repeated message is answered as the first time, whatever has changed since. */
  write(guest: Guest, person: Person, { cid, text: typed }: Extract<ClientFrame, { t: 'send' }>) {
    const known = this.log.find(person.id, cid);
    if (known) return this.acknowledge(guest, known);
    const waiting = this.desk.find(person.id, cid);
    if (waiting) {
      waiting.guest = guest;
      return;
    }
    const { settings } = this.record;
    const text = cleanText(typed);
    const waitMs = this.writeWaits.left(person.id);
    const reason = refusal({ text, isOpen: this.isOpen, waitMs, maxLength: settings.maxLength });
    if (!reason) this.writeWaits.start(person.id, settings.slowModeMs);
    const a = authorKey(this.id, person, this.secret);
    const entry = { a, name: person.name, text, ...(person.isAdmin && { admin: true }), owner: person.id, cid };
    this.desk.put({ entry, guest, refused: reason && { reason, ...(reason === 'slow' && { retryInMs: waitMs }) } });
    this.wake();
  }

  /** Something that no guest has written. */
  say(entry: Pick<Entry, 'a' | 'name' | 'text' | 'admin'>) {
    this.desk.put({ entry: { ...entry, owner: null, cid: null }, guest: null, refused: null });
    this.wake();
  }

  react(guest: Guest, person: Person, kind: string) {
    const known = REACTION_KINDS.find((one) => one === kind);
    const retryInMs = this.reactWaits.left(person.id);
    if (!known || retryInMs > 0) return guest.send({ t: 'rnack', ...(known && { retryInMs }) });
    const { reactionCooldownMs } = this.record.settings;
    this.reactWaits.start(person.id, reactionCooldownMs);
    guest.send({ t: 'rack', reactInMs: reactionCooldownMs });
    this.cheer({ [known]: 1 });
  }

  cheer(counts: ReactionCounts) {
    this.outbox.cheer(counts);
    this.wake();
  }

  /** For the moderators. */
  report = (person: Person, about: { message_id: number } | { author: string }) =>
    this.tables.report(this.id, person.id, about);

  // ---- what the guests hear

  private acknowledge(guest: Guest | null, { id, cid, name, owner }: Entry) {
    if (guest && cid && owner) guest.send({ t: 'ack', cid, id, name, sendInMs: this.writeWaits.left(owner) });
  }

  /** The next step is due; at once when the last one is long ago. */
  wake() {
    if (this.timer || this.step) return;
    const gap = Math.max(STEP_MS, this.guests.size / GUESTS_PER_MS);
    this.timer = setTimeout(
      () => {
        this.timer = null;
        this.step = this.takeStep()
          .catch((error) => console.error('chat', error))
          .finally(() => {
            this.step = null;
            const isWaiting = this.outbox.isWaiting(this.guests.size) && this.guests.size > 0;
            if (isWaiting || !this.desk.isEmpty) this.wake();
          });
      },
      this.steppedAt + gap - Date.now(),
    );
  }

  private async takeStep() {
    this.steppedAt = Date.now();
    const filed = await this.desk.file();
    // one that is not new was stored without an answer, and nobody has read it yet
    const added = filed.flatMap(({ entry, id }) => (id && id >= this.log.firstId ? [{ ...entry, id }] : []));
    this.log.add(added);
    this.outbox.tell({ add: added.map(toMessage) });
    for (const message of filed) this.answer(message); // she hears it before the others do
    const news = this.outbox.take(Date.now(), this.guests.size);
    if (!news) return;
    this.rev += 1;
    this.broadcast({ t: 'batch', room: this.id, rev: this.rev, ...news });
  }

  private answer({ entry, id, isNew, refused, guest }: Filed) {
    const { cid, owner } = entry;
    if (!guest || !cid || !owner) return;
    if (!refused && !isNew) this.writeWaits.end(owner); // nothing of hers was added
    if (id) this.acknowledge(guest, { ...entry, id });
    else if (refused) guest.send({ t: 'nack', cid, ...refused });
    else guest.sendAway();
  }

  tell(news: News) {
    this.outbox.tell(news);
    this.wake();
  }

  /** For tests: the guests miss a batch. */
  skipRevision() {
    this.rev += 1;
  }

  private broadcast(frame: BatchFrame | TickFrame) {
    const bytes = Buffer.from(JSON.stringify(frame));
    for (const guest of this.guests) guest.send(bytes);
  }

  tick = () => this.broadcast({ t: 'tick', room: this.id, rev: this.rev });

  /** Follows what staff have changed in the tables. False once nobody can come any more. */
  async refresh(): Promise<boolean> {
    const before = this.record;
    const record = await this.tables.room(this.id);
    const isOver = !record || Date.now() >= record.day.endsAt;
    if (isOver) for (const guest of this.guests) guest.refuse(record ? 'room_closed' : 'room_not_found');
    if (!record) return false;
    this.record = record;
    const endedAt = reachedEnd(record.day, Date.now());
    if (endedAt !== this.endedAt) this.outbox.tell({ state: { endedAt } });
    this.endedAt = endedAt;
    if (record.isClosed !== before.isClosed) this.outbox.tell({ state: { chatClosed: record.isClosed } });
    if (JSON.stringify(record.settings) !== JSON.stringify(before.settings)) {
      this.outbox.tell({ state: { settings: record.settings } });
    }
    const missing = await this.tables.missing(this.log.ids);
    const lost = await this.tables.lostMessages(this.id, this.log.firstId);
    const toRestore = this.log.restored(lost);
    const restored = toRestore.length > 0 ? await this.tables.restore(toRestore) : [];
    const { del, erased } = this.log.follow(lost, missing);
    this.log.add(restored);
    this.outbox.tell({ del, add: [...erased, ...restored].map(toMessage) });
    this.wake();
    return !isOver;
  }

  /** Stores what still waits. */
  async settle() {
    await this.step;
    if (this.timer) clearTimeout(this.timer);
    do await this.takeStep();
    while (!this.desk.isEmpty);
  }
}
