import {
  type BatchFrame,
  type ClientFrame,
  REACTION_KINDS,
  type ReactionCounts,
  type TickFrame,
} from '../../src/features/chat/model/protocol.ts';
import type { ChatDatabase, RoomRecord } from './chatDatabase.ts';
import type { Connection } from './connection.ts';
import { Cooldowns } from './cooldowns.ts';
import { type Entry, MessageLog, toMessage } from './messageLog.ts';
import { MessageQueue, type WriteResult } from './messageQueue.ts';
import { PendingChanges, type RoomChanges } from './pendingChanges.ts';
import { cleanText, createAuthorKey, getClosedError, getPastEnd, getRefusalReason } from './rules.ts';
import type { Person } from './tokenVerifier.ts';

/** Time between two steps. With more than 4,000 connections, it is longer: one millisecond for `CONNECTIONS_PER_MS`. */
const MIN_STEP_INTERVAL_MS = 200;
const CONNECTIONS_PER_MS = 20;

/**
 * The chat of one live. It works in steps: each step stores the new messages in the database, and then sends all
 * changes since the last step to the connected apps.
 */
export class Room {
  readonly id: string;
  readonly connections = new Set<Connection>();
  private readonly pendingChanges = new PendingChanges();
  private record: RoomRecord;
  /** When a moderator has ended the live, as an ISO date. Null until then. */
  private endedAt: string | null;
  private readonly messageLog: MessageLog;
  private readonly database: ChatDatabase;
  /** Key with which the author keys are created. */
  private readonly secret: string;
  private readonly messageQueue: MessageQueue;
  private readonly messageCooldowns = new Cooldowns();
  private readonly reactionCooldowns = new Cooldowns();
  /** Revision of the last batch that was sent. */
  private rev = 1;
  /** Starts the next step. */
  private timer: NodeJS.Timeout | null = null;
  /** The step that is running now. */
  private step: Promise<void> | null = null;
  private lastStepAt = 0;

  private constructor(id: string, record: RoomRecord, messageLog: MessageLog, database: ChatDatabase, secret: string) {
    this.id = id;
    this.record = record;
    this.endedAt = getPastEnd(record.day, Date.now());
    this.messageLog = messageLog;
    this.database = database;
    this.secret = secret;
    this.messageQueue = new MessageQueue(id, database);
  }

  /** Loads the room from the database. Returns null when there is no live with this id. */
  static async open(id: string, database: ChatDatabase, secret: string): Promise<Room | null> {
    const record = await database.room(id);
    if (!record) return null;
    const messageLog = new MessageLog(await database.fetchNewestMessages(id));
    messageLog.applyChanges(await database.fetchChangedMessages(id, messageLog.firstId));
    return new Room(id, record, messageLog, database, secret);
  }

  // ---- Joining and leaving

  /**
   * Returns why the user cannot join the room, or null. When the plan of the live is not published, only users who have
   * started this plan can join.
   */
  getJoinError({ programIds }: Person) {
    const { day } = this.record;
    if (!day.isPublished && !programIds.includes(day.programId)) return { code: 'room_not_found' as const };
    return getClosedError(day, Date.now());
  }

  join(connection: Connection, person: Person) {
    this.connections.add(connection);
    const { settings, isClosed } = this.record;
    const jsonWithoutMessages = JSON.stringify({
      t: 'joined',
      room: this.id,
      you: {
        a: createAuthorKey(this.id, person, this.secret),
        sendInMs: this.messageCooldowns.left(person.id),
        reactInMs: this.reactionCooldowns.left(person.id),
      },
      state: { settings, endedAt: this.endedAt, chatClosed: isClosed },
      viewers: this.connections.size,
      rev: this.rev,
    });
    connection.send(Buffer.from(`${jsonWithoutMessages.slice(0, -1)},"messages":${this.messageLog.text}}`));
    const deletedMessages = this.messageLog.getDeletedMessages(person.id);
    if (deletedMessages.length > 0) connection.send({ t: 'own', room: this.id, messages: deletedMessages });
    this.scheduleStep();
  }

  leave(connection: Connection) {
    if (this.connections.delete(connection)) this.scheduleStep();
  }

  get settings() {
    return this.record.settings;
  }

  /** True while users can write messages. */
  get isOpen() {
    return !this.record.isClosed && !this.endedAt && Date.now() < this.record.day.endsAt;
  }

  // ---- Frames from the apps

  /**
   * Puts the message into the queue. The app can send a message again, with the same `cid`. It is stored only once, and
   * the app gets the same answer, even if the user could not write a new message now.
   */
  receiveMessage(
    connection: Connection,
    person: Person,
    { cid, text: typedText }: Extract<ClientFrame, { t: 'send' }>,
  ) {
    const storedMessage = this.messageLog.findMessage(person.id, cid);
    if (storedMessage) return this.sendAck(connection, storedMessage);
    const queuedMessage = this.messageQueue.findMessage(person.id, cid);
    if (queuedMessage) {
      queuedMessage.connection = connection;
      return;
    }
    const { settings } = this.record;
    const text = cleanText(typedText);
    const waitMs = this.messageCooldowns.left(person.id);
    const reason = getRefusalReason({ text, isOpen: this.isOpen, waitMs, maxLength: settings.maxLength });
    if (!reason) this.messageCooldowns.start(person.id, settings.slowModeMs);
    const a = createAuthorKey(this.id, person, this.secret);
    const entry = { a, name: person.name, text, ...(person.isAdmin && { admin: true }), owner: person.id, cid };
    this.messageQueue.addMessage({
      entry,
      connection,
      refusal: reason && { reason, ...(reason === 'slow' && { retryInMs: waitMs }) },
    });
    this.scheduleStep();
  }

  /** Adds a message that no user has sent. Tests and the sample live need such messages. */
  say(entry: Pick<Entry, 'a' | 'name' | 'text' | 'admin'>) {
    this.messageQueue.addMessage({ entry: { ...entry, owner: null, cid: null }, connection: null, refusal: null });
    this.scheduleStep();
  }

  react(connection: Connection, person: Person, kind: string) {
    const reactionKind = REACTION_KINDS.find((knownKind) => knownKind === kind);
    const retryInMs = this.reactionCooldowns.left(person.id);
    if (!reactionKind || retryInMs > 0) return connection.send({ t: 'rnack', ...(reactionKind && { retryInMs }) });
    const { reactionCooldownMs } = this.record.settings;
    this.reactionCooldowns.start(person.id, reactionCooldownMs);
    connection.send({ t: 'rack', reactInMs: reactionCooldownMs });
    this.addReactions({ [reactionKind]: 1 });
  }

  addReactions(counts: ReactionCounts) {
    this.pendingChanges.addReactions(counts);
    this.scheduleStep();
  }

  /** Stores the report of a message or of an author for the moderators. */
  report = (person: Person, subject: { message_id: number } | { author: string }) =>
    this.database.report(this.id, person.id, subject);

  // ---- Frames to the apps

  private sendAck(connection: Connection | null, { id, cid, name, owner }: Entry) {
    if (connection && cid && owner)
      connection.send({ t: 'ack', cid, id, name, sendInMs: this.messageCooldowns.left(owner) });
  }

  /** Schedules the next step, unless one is already scheduled or running. */
  scheduleStep() {
    if (this.timer || this.step) return;
    const intervalMs = Math.max(MIN_STEP_INTERVAL_MS, this.connections.size / CONNECTIONS_PER_MS);
    this.timer = setTimeout(
      () => {
        this.timer = null;
        this.step = this.runStep()
          .catch((error) => console.error('chat', error))
          .finally(() => {
            this.step = null;
            const hasUnsentChanges = this.pendingChanges.hasChanges(this.connections.size) && this.connections.size > 0;
            if (hasUnsentChanges || !this.messageQueue.isEmpty) this.scheduleStep();
          });
      },
      this.lastStepAt + intervalMs - Date.now(),
    );
  }

  private async runStep() {
    this.lastStepAt = Date.now();
    const results = await this.messageQueue.file();
    // Messages that are not new are added, too: the response to their first request was lost, so no app has them yet.
    const addedEntries = results.flatMap(({ entry, id }) =>
      id && id >= this.messageLog.firstId ? [{ ...entry, id }] : [],
    );
    this.messageLog.add(addedEntries);
    this.pendingChanges.addChanges({ add: addedEntries.map(toMessage) });
    for (const result of results) this.answer(result); // The author gets the answer before the batch.
    const changes = this.pendingChanges.takeDueChanges(Date.now(), this.connections.size);
    if (!changes) return;
    this.rev += 1;
    this.broadcast({ t: 'batch', room: this.id, rev: this.rev, ...changes });
  }

  /** Tells the author whether the message was stored. */
  private answer({ entry, id, isNew, refusal, connection }: WriteResult) {
    const { cid, owner } = entry;
    if (!connection || !cid || !owner) return;
    if (!refusal && !isNew) this.messageCooldowns.end(owner); // No message was added, so the user need not wait.
    if (id) this.sendAck(connection, { ...entry, id });
    else if (refusal) connection.send({ t: 'nack', cid, ...refusal });
    else connection.closeAsOverloaded();
  }

  addChanges(changes: RoomChanges) {
    this.pendingChanges.addChanges(changes);
    this.scheduleStep();
  }

  /** For tests: makes the apps notice a missing batch. */
  skipRevision() {
    this.rev += 1;
  }

  private broadcast(frame: BatchFrame | TickFrame) {
    const bytes = Buffer.from(JSON.stringify(frame));
    for (const connection of this.connections) connection.send(bytes);
  }

  /** Tells the apps the current revision, so that they notice a missing batch or a broken connection. */
  tick = () => this.broadcast({ t: 'tick', room: this.id, rev: this.rev });

  /** Applies the changes that staff have made in the database. Returns false when the live is over or deleted. */
  async refresh(): Promise<boolean> {
    const previousRecord = this.record;
    const record = await this.database.room(this.id);
    const isOver = !record || Date.now() >= record.day.endsAt;
    if (isOver)
      for (const connection of this.connections) connection.closeWithError(record ? 'room_closed' : 'room_not_found');
    if (!record) return false;
    this.record = record;
    const endedAt = getPastEnd(record.day, Date.now());
    if (endedAt !== this.endedAt) this.pendingChanges.addChanges({ state: { endedAt } });
    this.endedAt = endedAt;
    if (record.isClosed !== previousRecord.isClosed)
      this.pendingChanges.addChanges({ state: { chatClosed: record.isClosed } });
    if (JSON.stringify(record.settings) !== JSON.stringify(previousRecord.settings)) {
      this.pendingChanges.addChanges({ state: { settings: record.settings } });
    }
    const missingIds = await this.database.missing(this.messageLog.ids);
    const changedEntries = await this.database.fetchChangedMessages(this.id, this.messageLog.firstId);
    const restoredIds = this.messageLog.findRestoredIds(changedEntries);
    const restoredEntries = restoredIds.length > 0 ? await this.database.restoreMessages(restoredIds) : [];
    const { del, erased } = this.messageLog.applyChanges(changedEntries, missingIds);
    this.messageLog.add(restoredEntries);
    this.pendingChanges.addChanges({ del, add: [...erased, ...restoredEntries].map(toMessage) });
    this.scheduleStep();
    return !isOver;
  }

  /** Stores all messages that are still waiting. */
  async settle() {
    await this.step;
    if (this.timer) clearTimeout(this.timer);
    do await this.runStep();
    while (!this.messageQueue.isEmpty);
  }
}
