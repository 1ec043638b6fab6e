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
import { type Entry, MessageLog, toChatMessage } from './messageLog.ts';
import { MessageQueue, type WriteResult } from './messageQueue.ts';
import { PendingChanges, type RoomChanges } from './pendingChanges.ts';
import {
  createAuthorKey,
  getMessageRefusalReason,
  getModeratorEndIfPast,
  getRoomClosedError,
  sanitizeText,
} from './rules.ts';
import type { ChatUser } from './tokenVerifier.ts';

/**
 * Minimum time between two updates. With more than 4,000 connections, the time is longer: one millisecond for every
 * `CONNECTIONS_PER_MS` connections.
 */
const MIN_UPDATE_INTERVAL_MS = 200;
const CONNECTIONS_PER_MS = 20;

/**
 * The chat room of one live training. It sends updates at short intervals: each update stores the new messages in the
 * database, and then sends all changes since the previous update to the connected apps.
 */
export class Room {
  readonly id: string;
  readonly connections = new Set<Connection>();
  private readonly pendingChanges = new PendingChanges();
  private roomRecord: RoomRecord;
  /** When a moderator has ended the live training, as an ISO date. Null if it has not been ended. */
  private endedAt: string | null;
  private readonly messageLog: MessageLog;
  private readonly database: ChatDatabase;
  /** Secret that is used to create author keys from user ids. */
  private readonly secret: string;
  private readonly messageQueue: MessageQueue;
  private readonly messageCooldowns = new Cooldowns();
  private readonly reactionCooldowns = new Cooldowns();
  /** Revision number of the last batch that was sent. The apps use it to notice a missing batch. */
  private rev = 1;
  /** Starts the next update. */
  private timer: NodeJS.Timeout | null = null;
  /** The update that is running now. */
  private step: Promise<void> | null = null;
  private lastUpdateAt = 0;

  private constructor(
    id: string,
    roomRecord: RoomRecord,
    messageLog: MessageLog,
    database: ChatDatabase,
    secret: string,
  ) {
    this.id = id;
    this.roomRecord = roomRecord;
    this.endedAt = getModeratorEndIfPast(roomRecord.day, Date.now());
    this.messageLog = messageLog;
    this.database = database;
    this.secret = secret;
    this.messageQueue = new MessageQueue(id, database);
  }

  /** Loads the room from the database. Returns null if there is no live training with this id. */
  static async open(id: string, database: ChatDatabase, secret: string): Promise<Room | null> {
    const roomRecord = await database.room(id);
    if (!roomRecord) return null;
    const messageLog = new MessageLog(await database.fetchNewestMessages(id));
    messageLog.applyChanges(await database.fetchChangedMessages(id, messageLog.oldestShownId));
    return new Room(id, roomRecord, messageLog, database, secret);
  }

  // ---- Joining and leaving

  /**
   * Returns the reason why the user can't join the room, or null if they can. If the plan of the live training is not
   * published, only users who have started this plan can join.
   */
  getJoinError({ programIds }: ChatUser) {
    const { day } = this.roomRecord;
    if (!day.isPublished && !programIds.includes(day.programId)) return { code: 'room_not_found' as const };
    return getRoomClosedError(day, Date.now());
  }

  join(connection: Connection, user: ChatUser) {
    this.connections.add(connection);
    const { settings, isClosed } = this.roomRecord;
    const jsonWithoutMessages = JSON.stringify({
      t: 'joined',
      room: this.id,
      you: {
        a: createAuthorKey(this.id, user, this.secret),
        sendInMs: this.messageCooldowns.left(user.id),
        reactInMs: this.reactionCooldowns.left(user.id),
      },
      state: { settings, endedAt: this.endedAt, chatClosed: isClosed },
      viewers: this.connections.size,
      rev: this.rev,
    });
    connection.send(Buffer.from(`${jsonWithoutMessages.slice(0, -1)},"messages":${this.messageLog.text}}`));
    const deletedMessages = this.messageLog.getDeletedMessages(user.id);
    if (deletedMessages.length > 0) connection.send({ t: 'own', room: this.id, messages: deletedMessages });
    this.scheduleUpdate();
  }

  leave(connection: Connection) {
    if (this.connections.delete(connection)) this.scheduleUpdate();
  }

  get settings() {
    return this.roomRecord.settings;
  }

  /** True while users can send messages. */
  get isOpen() {
    return !this.roomRecord.isClosed && !this.endedAt && Date.now() < this.roomRecord.day.endsAt;
  }

  // ---- Frames from the apps

  /**
   * Adds the message to the queue. If the app sends the same message again, with the same `cid`, it is only stored
   * once. The app then gets the same response as before, even if the user is not allowed to send a new message now.
   */
  receiveMessage(
    connection: Connection,
    user: ChatUser,
    { cid, text: typedText }: Extract<ClientFrame, { t: 'send' }>,
  ) {
    const storedMessage = this.messageLog.findMessage(user.id, cid);
    if (storedMessage) return this.sendAck(connection, storedMessage);
    const queuedMessage = this.messageQueue.findMessage(user.id, cid);
    if (queuedMessage) {
      queuedMessage.connection = connection;
      return;
    }
    const { settings } = this.roomRecord;
    const text = sanitizeText(typedText);
    const remainingCooldownMs = this.messageCooldowns.left(user.id);
    const refusalReason = getMessageRefusalReason({
      text,
      isOpen: this.isOpen,
      waitMs: remainingCooldownMs,
      maxLength: settings.maxLength,
    });
    if (!refusalReason) this.messageCooldowns.start(user.id, settings.slowModeMs);
    const a = createAuthorKey(this.id, user, this.secret);
    const entry = { a, name: user.name, text, ...(user.isAdmin && { admin: true }), owner: user.id, cid };
    this.messageQueue.addMessage({
      entry,
      connection,
      refusal: refusalReason && {
        reason: refusalReason,
        ...(refusalReason === 'slow' && { retryInMs: remainingCooldownMs }),
      },
    });
    this.scheduleUpdate();
  }

  react(connection: Connection, user: ChatUser, kind: string) {
    const reactionKind = REACTION_KINDS.find((knownKind) => knownKind === kind);
    const retryInMs = this.reactionCooldowns.left(user.id);
    if (!reactionKind || retryInMs > 0) return connection.send({ t: 'rnack', ...(reactionKind && { retryInMs }) });
    const { reactionCooldownMs } = this.roomRecord.settings;
    this.reactionCooldowns.start(user.id, reactionCooldownMs);
    connection.send({ t: 'rack', reactInMs: reactionCooldownMs });
    this.addReactions({ [reactionKind]: 1 });
  }

  addReactions(newReactions: ReactionCounts) {
    this.pendingChanges.addReactions(newReactions);
    this.scheduleUpdate();
  }

  /** Stores a user's report about a message or an author, so that moderators can read it. */
  report = (user: ChatUser, reportedItem: { message_id: number } | { author: string }) =>
    this.database.report(this.id, user.id, reportedItem);

  // ---- Simulated activity, for tests and for the sample live training

  /** Adds a message that was not sent by a user. */
  say(entry: Pick<Entry, 'a' | 'name' | 'text' | 'admin'>) {
    this.messageQueue.addMessage({ entry: { ...entry, owner: null, cid: null }, connection: null, refusal: null });
    this.scheduleUpdate();
  }

  addChanges(changes: RoomChanges) {
    this.pendingChanges.addChanges(changes);
    this.scheduleUpdate();
  }

  /** Makes the apps believe that they have missed a batch. */
  skipRevisionForTest() {
    this.rev += 1;
  }

  // ---- Frames to the apps

  private sendAck(connection: Connection | null, { id, cid, name, owner }: Entry) {
    if (connection && cid && owner)
      connection.send({ t: 'ack', cid, id, name, sendInMs: this.messageCooldowns.left(owner) });
  }

  /** Schedules the next update, unless an update is already scheduled or running. */
  scheduleUpdate() {
    if (this.timer || this.step) return;
    const updateIntervalMs = Math.max(MIN_UPDATE_INTERVAL_MS, this.connections.size / CONNECTIONS_PER_MS);
    this.timer = setTimeout(() => this.startUpdate(), this.lastUpdateAt + updateIntervalMs - Date.now());
  }

  private startUpdate() {
    this.timer = null;
    this.step = this.runUpdate()
      .catch((error) => console.error('chat', error))
      .finally(() => {
        this.step = null;
        const hasUnsentChanges = this.pendingChanges.hasChanges(this.connections.size) && this.connections.size > 0;
        if (hasUnsentChanges || !this.messageQueue.isEmpty) this.scheduleUpdate();
      });
  }

  private async runUpdate() {
    this.lastUpdateAt = Date.now();
    const writeResults = await this.messageQueue.file();
    // This includes messages that were already in the database. The response to the request that stored them was lost,
    // so they have not been sent to the apps yet.
    const addedEntries = writeResults.flatMap(({ entry, id }) =>
      id && id >= this.messageLog.oldestShownId ? [{ ...entry, id }] : [],
    );
    this.messageLog.add(addedEntries);
    this.pendingChanges.addChanges({ add: addedEntries.map(toChatMessage) });
    for (const writeResult of writeResults) this.answer(writeResult); // The author gets this response before the batch.
    const changes = this.pendingChanges.takeDueChanges(Date.now(), this.connections.size);
    if (!changes) return;
    this.rev += 1;
    this.broadcast({ t: 'batch', room: this.id, rev: this.rev, ...changes });
  }

  /** Tells the author's app whether the message was stored. */
  private answer({ entry, id, isNew, refusal, connection }: WriteResult) {
    const { cid, owner } = entry;
    if (!connection || !cid || !owner) return;
    if (!refusal && !isNew) this.messageCooldowns.end(owner); // No message was added, so the user doesn't have to wait.
    if (id) this.sendAck(connection, { ...entry, id });
    else if (refusal) connection.send({ t: 'nack', cid, ...refusal });
    else connection.closeAsOverloaded();
  }

  private broadcast(frame: BatchFrame | TickFrame) {
    const encodedFrame = Buffer.from(JSON.stringify(frame));
    for (const connection of this.connections) connection.send(encodedFrame);
  }

  /** Sends the current revision number to the apps, so that they notice a missing batch or a broken connection. */
  tick = () => this.broadcast({ t: 'tick', room: this.id, rev: this.rev });

  /** Stores all messages that are still in the queue. Call this before the server stops. */
  async settle() {
    await this.step;
    if (this.timer) clearTimeout(this.timer);
    do await this.runUpdate();
    while (!this.messageQueue.isEmpty);
  }

  // ---- Changes in the database

  /**
   * Applies changes that moderators have made in the database. Returns false if the live training is over or deleted.
   */
  async refresh(): Promise<boolean> {
    // A test command can start a second refresh during the regular one. If the record was read after the request, an
    // outdated response would tell the apps that the newer changes were undone.
    const previousRecord = this.roomRecord;
    const newRecord = await this.database.room(this.id);
    const isOver = !newRecord || Date.now() >= newRecord.day.endsAt;
    if (isOver)
      for (const connection of this.connections)
        connection.closeWithError(newRecord ? 'room_closed' : 'room_not_found');
    if (!newRecord) return false;
    this.applyRoomRecord(newRecord, previousRecord);
    await this.refreshMessages();
    this.scheduleUpdate();
    return !isOver;
  }

  private applyRoomRecord(newRecord: RoomRecord, previousRecord: RoomRecord) {
    this.roomRecord = newRecord;
    const endedAt = getModeratorEndIfPast(newRecord.day, Date.now());
    if (endedAt !== this.endedAt) this.pendingChanges.addChanges({ state: { endedAt } });
    this.endedAt = endedAt;
    if (newRecord.isClosed !== previousRecord.isClosed)
      this.pendingChanges.addChanges({ state: { chatClosed: newRecord.isClosed } });
    if (JSON.stringify(newRecord.settings) !== JSON.stringify(previousRecord.settings)) {
      this.pendingChanges.addChanges({ state: { settings: newRecord.settings } });
    }
  }

  /** Applies the changes to messages: deleted and restored messages, and messages from deleted accounts. */
  private async refreshMessages() {
    const missingIds = await this.database.missing(this.messageLog.shownIds);
    const changedEntries = await this.database.fetchChangedMessages(this.id, this.messageLog.oldestShownId);
    const restoredIds = this.messageLog.findRestoredIds(changedEntries);
    const restoredEntries = restoredIds.length > 0 ? await this.database.restoreMessages(restoredIds) : [];
    const { del, erased } = this.messageLog.applyChanges(changedEntries, missingIds);
    this.messageLog.add(restoredEntries);
    this.pendingChanges.addChanges({ del, add: [...erased, ...restoredEntries].map(toChatMessage) });
  }
}
