// The live chat, a draft in one file that holds the whole contract: give it the shape of its house.
import { createHmac, timingSafeEqual } from 'node:crypto';
import type { Server } from 'node:http';
import { type WebSocket, WebSocketServer } from 'ws';
import type { Backend } from './backend.ts';

const TICK_MS = 10_000;
const HELLO_MS = 10_000;
const LEAD_MS = 15 * 60_000;
const FLUSH_MS = 200;
const VIEWERS_MS = 5_000;
const DAY_MS = 5_000;
const HISTORY = 300;
const KINDS = ['party', 'clap', 'thumbs', 'heart', 'fire'];
const SETTINGS = { slowModeMs: 30_000, reactionCooldownMs: 1_000, maxLength: 200, viewersThreshold: 30 };
const FRAMES = ['hello', 'join', 'auth', 'send', 'react', 'report', 'hide', 'ping'];
const CLIENT_ID = /^[A-Za-z0-9_-]{8,64}$/;

type Message = { id: number; name: string; text: string; a: string; admin?: true; was?: number };
type Row = Message & { owner: string | null; cid: string | null; deleted: boolean };
type Person = { id: string; name: string; isAdmin: boolean; expiresAt: number };
type Member = {
  socket: WebSocket;
  person?: Person;
  room?: Room;
  expiry?: NodeJS.Timeout;
  frames: number;
  framesSince: number;
  isAlive: boolean;
  tail: Promise<unknown>;
};
type Day = { starts: number; ends: number; endedAt: string | null; isPublic: boolean; programId: number };
type Write = { key: string; row: Omit<Row, 'id'>; member: Member; done: (row: Row | null) => void };

export function openChat(server: Server, ready: Promise<Backend>) {
  const sockets = new WebSocketServer({ noServer: true, maxPayload: 4096 });
  const members = new Set<Member>();
  const byUser = new Map<string, Member>();
  const rooms = new Map<string, Promise<Room | null>>();

  server.on('upgrade', (request, stream, head) => {
    if (request.url !== '/v1/ws') return stream.end('HTTP/1.1 404 Not Found\r\n\r\n');
    sockets.handleUpgrade(request, stream, head, (socket) => welcome(socket));
  });

  const send = (member: Member, frame: object | string) => {
    if (member.socket.readyState !== 1) return;
    if (member.socket.bufferedAmount > 1_000_000) return member.socket.terminate();
    member.socket.send(typeof frame === 'string' ? frame : JSON.stringify(frame));
  };
  const refuse = (member: Member, close: number, code: string, retryInMs?: number) => {
    send(member, {
      t: 'error',
      code,
      fatal: true,
      ...(retryInMs !== undefined && { retryInMs: Math.round(retryInMs) }),
    });
    member.socket.close(close);
  };

  function welcome(socket: WebSocket) {
    const member: Member = { socket, frames: 0, framesSince: Date.now(), isAlive: true, tail: Promise.resolve() };
    members.add(member);
    const hello = setTimeout(() => socket.close(4008), HELLO_MS);
    socket.on('pong', () => {
      member.isAlive = true;
    });
    socket.on('error', () => {}); // a close follows
    socket.on('close', () => {
      clearTimeout(hello);
      clearTimeout(member.expiry);
      members.delete(member);
      leave(member);
    });
    socket.on('message', (data, isBinary) => {
      if (socket.readyState !== 1) return;
      if (Date.now() - member.framesSince > 10_000) Object.assign(member, { frames: 0, framesSince: Date.now() });
      member.frames += 1;
      if (member.frames > 60) {
        if (member.frames === 61) refuse(member, 1008, 'rate_limited', 10_000);
        return;
      }
      const frame = isBinary ? null : read(String(data));
      if (!frame || !FRAMES.includes(frame.t as string)) return socket.close(4010);
      if (frame.t === 'hello') clearTimeout(hello);
      // in order: join comes while the token of hello is still being checked
      member.tail = member.tail
        .then(() => (socket.readyState === 1 ? handle(member, frame) : null))
        .catch((error) => {
          console.error('chat', error);
          refuse(member, 1013, 'overloaded', 1_000 + Math.random() * 19_000);
        });
    });
  }

  function leave(member: Member) {
    if (member.person && byUser.get(member.person.id) === member) byUser.delete(member.person.id);
    member.room?.leave(member);
    member.room = undefined;
  }

  async function handle(member: Member, frame: Record<string, unknown>) {
    const { person, room } = member;
    if (frame.t === 'hello') {
      if (person) return member.socket.close(4010);
      if (typeof frame.v !== 'number') return member.socket.close(4010);
      if (frame.v < 1) return refuse(member, 4426, 'upgrade_required');
      const found = await checkToken(frame.token);
      if (typeof found === 'string') return refuse(member, found === 'auth_expired' ? 4003 : 4002, found);
      member.person = found;
      watchExpiry(member);
      return send(member, { t: 'ready', tickMs: TICK_MS });
    }
    if (frame.t === 'ping') return send(member, { t: 'pong' });
    if (!person) return refuse(member, 4002, 'not_authenticated');
    if (frame.t === 'auth') {
      const found = await checkToken(frame.token);
      if (typeof found === 'string') return refuse(member, found === 'auth_expired' ? 4003 : 4002, found);
      if (found.id !== person.id) return refuse(member, 4002, 'auth_invalid');
      person.expiresAt = found.expiresAt;
      return watchExpiry(member);
    }
    if (frame.t === 'join') {
      const next =
        typeof frame.room === 'string' && /^[1-9]\d{0,15}$/.test(frame.room) ? await openRoom(frame.room) : null;
      if (!next || !(await next.lets(person))) return refuse(member, 4004, 'room_not_found');
      const opens = next.day.starts - LEAD_MS - Date.now();
      if (opens > 0) return refuse(member, 4004, 'room_not_open', opens);
      if (Date.now() >= next.day.ends) return refuse(member, 4004, 'room_closed');
      if (member.socket.readyState !== 1) return;
      const before = byUser.get(person.id);
      if (before && before !== member) {
        refuse(before, 4001, 'replaced');
        leave(before);
      }
      if (room && room !== next) room.leave(member);
      byUser.set(person.id, member);
      member.room = next;
      return next.join(member);
    }
    if (frame.t === 'send') {
      const { cid, text } = frame;
      if (typeof cid !== 'string' || !CLIENT_ID.test(cid) || typeof text !== 'string') return member.socket.close(4010);
      if (!room || frame.room !== room.id) return send(member, { t: 'nack', cid, reason: 'not_joined' });
      return room.write(member, person, cid, text);
    }
    if (!room || frame.room !== room.id) return;
    if (frame.t === 'react') return room.react(member, person, frame.kind);
    if (frame.t === 'report' && Number.isSafeInteger(frame.id)) return room.note(person, frame.id as number, null);
    if (frame.t === 'hide' && typeof frame.a === 'string') return room.note(person, null, frame.a.slice(0, 64));
  }

  function watchExpiry(member: Member) {
    clearTimeout(member.expiry);
    const left = (member.person?.expiresAt ?? 0) - Date.now();
    member.expiry = setTimeout(() => refuse(member, 4003, 'auth_expired'), Math.min(left, 2 ** 31 - 1));
  }

  // ---- who she is

  // signature and time are looked at here; session, name and role of all who wait come with one question
  type Claims = { sub: string; session_id?: string; exp: number };
  const asking: { claims: Claims; done: (person: Person | 'auth_invalid') => void; fail: (error: unknown) => void }[] =
    [];
  let asks = false;
  async function checkToken(token: unknown): Promise<Person | 'not_authenticated' | 'auth_invalid' | 'auth_expired'> {
    if (typeof token !== 'string' || !token) return 'not_authenticated';
    const { jwtSecret } = await ready;
    const [head = '', body = '', signature = ''] = token.split('.');
    const right = createHmac('sha256', jwtSecret).update(`${head}.${body}`).digest();
    const given = Buffer.from(signature, 'base64url');
    const claims = read(Buffer.from(body, 'base64url').toString()) as Claims | null;
    if (given.length !== right.length || !timingSafeEqual(given, right) || !claims?.sub) return 'auth_invalid';
    if (claims.exp * 1000 <= Date.now()) return 'auth_expired';
    return new Promise((done, fail) => {
      asking.push({ claims, done, fail });
      if (!asks) ask();
    });
  }
  async function ask() {
    asks = true;
    await new Promise((go) => setTimeout(go, 5));
    const { database } = await ready;
    while (asking.length > 0) {
      const now = asking.splice(0, 500);
      try {
        const { rows } = await database.query<any>(
          `select place, p.first_name, p.last_name, (select role from staff_roles where user_id = p.id) as role
           from jsonb_to_recordset($1) as w (place int, sub uuid, session_id uuid) join profiles p on p.id = w.sub
           where session_id is null or exists (select from auth.sessions s where s.id = w.session_id and s.user_id = w.sub)`,
          [JSON.stringify(now.map(({ claims }, place) => ({ place, sub: claims.sub, session_id: claims.session_id })))],
        );
        const found = new Map(rows.map((row) => [row.place, row]));
        now.forEach(({ claims, done }, place) => {
          const her = found.get(place);
          if (!her) {
            done('auth_invalid');
            return;
          }
          const name = displayName(her.first_name, her.last_name);
          done({ id: claims.sub, name, isAdmin: her.role === 'admin', expiresAt: claims.exp * 1000 });
        });
      } catch (error) {
        for (const { fail } of now) fail(error);
      }
    }
    asks = false;
  }

  // ---- rooms

  function openRoom(id: string) {
    let room = rooms.get(id);
    if (!room) {
      room = Room.open(id, ready, send, refuse);
      rooms.set(id, room);
      room.then(
        (found) => found ?? rooms.delete(id),
        () => rooms.delete(id),
      );
    }
    return room;
  }
  const everyRoom = async (run: (room: Room) => unknown) => {
    for (const opening of rooms.values()) {
      const room = await opening.catch(() => null);
      if (room && room.members.size > 0) await run(room);
    }
  };
  const timers = [
    setInterval(() => everyRoom((room) => room.tick()), TICK_MS),
    setInterval(() => everyRoom((room) => room.readDay().catch((error) => console.error('chat', error))), DAY_MS),
    setInterval(() => {
      for (const member of members) {
        if (!member.isAlive) member.socket.terminate();
        member.isAlive = false;
        member.socket.ping();
      }
    }, 30_000),
  ];

  return {
    /** What the moderators do, and what tests need. */
    async control(id: string, order: Record<string, any>) {
      const room = await openRoom(id);
      if (!room) return 404;
      await room.control(order);
      return 204;
    },
    async close() {
      for (const timer of timers) clearInterval(timer);
      const retryInMs = Math.max(2_000, members.size * 2);
      for (const member of members) {
        send(member, { t: 'bye', retryInMs });
        member.socket.close(1012);
      }
      for (const opening of rooms.values()) await (await opening.catch(() => null))?.settle();
    },
  };
}

class Room {
  members = new Set<Member>();
  rev = 1;
  day!: Day;
  settings = SETTINGS;
  isClosed = false;
  endedAt: string | null = null;
  messages: Message[] = [];
  /** Every message by its writer and client id: a repeat finds its first answer here. */
  private written = new Map<string, Promise<Row | null> | Row>();
  private sendAt = new Map<string, number>();
  private reactAt = new Map<string, number>();
  private writes: Write[] = [];
  private news: Record<string, any> = {};
  private reactions: Record<string, number> = {};
  private flushing: Promise<void> | null = null;
  private flushTimer: NodeJS.Timeout | null = null;
  private flushAt = 0;
  private flushedAt = 0;
  private reactionsAt = 0;
  private viewersAt = 0;
  private viewersSaid = 0;
  private history = { rev: -1, json: '' };

  constructor(
    readonly id: string,
    private backend: Backend,
    private send: (member: Member, frame: object | string) => void,
    private refuse: (member: Member, close: number, code: string, retryInMs?: number) => void,
  ) {}

  static async open(id: string, ready: Promise<Backend>, send: any, refuse: any) {
    const room = new Room(id, await ready, send, refuse);
    if (!(await room.readDay())) return null;
    const { rows: state } = await room.query('select is_closed, settings from chat_rooms where training_id = $1', [id]);
    if (state[0]) {
      room.isClosed = state[0].is_closed;
      room.settings = { ...SETTINGS, ...state[0].settings };
    }
    const { rows } = await room.query(
      `select id, cid, user_id, author, name, text, is_staff, was, deleted_at, extract(epoch from created_at) as at
       from chat_messages where training_id = $1 order by id`,
      [id],
    );
    for (const row of rows) {
      const message = toRow(row);
      if (row.user_id && row.cid) room.written.set(`${row.user_id} ${row.cid}`, message);
      if (row.user_id) room.sendAt.set(row.user_id, row.at * 1000 + room.settings.slowModeMs);
      if (!row.deleted_at) room.messages.push(toMessage(message));
    }
    room.messages = room.messages.slice(-HISTORY);
    return room;
  }

  private query = (sql: string, values: unknown[]) => this.backend.database.query<any>(sql, values);

  async readDay() {
    const { rows } = await this.query(
      `select t.starts_at, t.live_ended_at, t.live_duration_minutes, t.program_id, p.published_at is not null as is_public
       from trainings t join programs p on p.id = t.program_id where t.id = $1 and t.day_type = 'live'`,
      [this.id],
    );
    const row = rows[0];
    if (!row) return false;
    const starts = Date.parse(row.starts_at);
    const minutes = row.live_duration_minutes > 0 ? row.live_duration_minutes : 180;
    const endedAt = row.live_ended_at && Date.parse(row.live_ended_at) >= starts - LEAD_MS ? row.live_ended_at : null;
    this.day = { starts, ends: starts + minutes * 60_000, endedAt, isPublic: row.is_public, programId: row.program_id };
    const reached = endedAt && Date.parse(endedAt) <= Date.now() ? endedAt : null;
    if (reached !== this.endedAt) {
      this.endedAt = reached;
      this.news.state = { ...this.news.state, endedAt: reached };
      this.schedule();
    }
    await this.eraseGone();
    if (Date.now() >= this.day.ends) for (const member of this.members) this.refuse(member, 4004, 'room_closed');
    return true;
  }

  /** Messages whose author has deleted her account. */
  private async eraseGone() {
    const named = [...this.written.values()].filter((row): row is Row => 'id' in row && row.owner !== null);
    if (named.length === 0) return;
    const { rows } = await this.query(
      'select id from chat_messages where training_id = $1 and user_id is null and cid is not null',
      [this.id],
    );
    const gone = new Set(rows.map((row: any) => Number(row.id)));
    for (const row of named) {
      if (!gone.has(row.id)) continue;
      Object.assign(row, { a: '~erased', name: 'Usunięte konto', owner: null, admin: undefined });
      if (!row.deleted) this.news.add = [...(this.news.add ?? []), toMessage(row)];
      this.schedule();
    }
  }

  async lets(person: Person) {
    if (this.day.isPublic) return true;
    const { rows } = await this.query('select from program_runs where program_id = $1 and user_id = $2 limit 1', [
      this.day.programId,
      person.id,
    ]);
    return rows.length > 0;
  }

  keyOf = (person: Person) =>
    person.isAdmin
      ? '~admin'
      : createHmac('sha256', this.backend.serviceKey)
          .update(`${this.id} ${person.id}`)
          .digest('base64url')
          .slice(0, 16);

  async join(member: Member) {
    const person = member.person as Person;
    // an end that has come meanwhile is told at once
    if (this.day.endedAt && Date.parse(this.day.endedAt) <= Date.now()) this.endedAt = this.day.endedAt;
    const you = {
      a: this.keyOf(person),
      sendInMs: Math.max(0, (this.sendAt.get(person.id) ?? 0) - Date.now()),
      reactInMs: Math.max(0, (this.reactAt.get(person.id) ?? 0) - Date.now()),
    };
    const state = { settings: this.settings, endedAt: this.endedAt, chatClosed: this.isClosed };
    if (this.history.rev !== this.rev) this.history = { rev: this.rev, json: JSON.stringify(this.messages) };
    const isNew = !this.members.has(member);
    this.members.add(member);
    const head = JSON.stringify({ t: 'joined', room: this.id, you, state, viewers: this.members.size, rev: this.rev });
    this.send(member, `${head.slice(0, -1)},"messages":${this.history.json}}`);
    if (isNew) this.schedule();
    const own = [...this.written.values()].filter(
      (row): row is Row => 'id' in row && row.deleted && row.owner === person.id,
    );
    if (own.length > 0) this.send(member, { t: 'own', room: this.id, messages: own.map(toMessage) });
  }

  leave(member: Member) {
    if (this.members.delete(member)) this.schedule();
  }

  write(member: Member, person: Person, cid: string, typed: string) {
    const key = `${person.id} ${cid}`;
    const first = this.written.get(key);
    if (first) {
      Promise.resolve(first).then((row) => row && this.acknowledge(member, row));
      return;
    }
    const refuse = (reason: string, retryInMs?: number) =>
      this.send(member, { t: 'nack', cid, reason, ...(retryInMs !== undefined && { retryInMs }) });
    const text = clean(typed);
    const now = Date.now();
    const next = this.sendAt.get(person.id) ?? 0;
    if (this.isClosed || this.endedAt || now >= this.day.ends) return refuse('closed');
    if (!text) return refuse('empty');
    if ([...text].length > this.settings.maxLength) return refuse('too_long');
    if (now < next) return refuse('slow', next - now);
    this.sendAt.set(person.id, now + this.settings.slowModeMs);
    const row = {
      a: this.keyOf(person),
      name: person.name,
      text,
      ...(person.isAdmin && { admin: true as const }),
      owner: person.id,
      cid,
      deleted: false,
    };
    const stored = new Promise<Row | null>((done) => this.writes.push({ key, row, member, done }));
    this.written.set(key, stored);
    this.schedule();
  }

  private acknowledge(member: Member, row: Row) {
    const sendInMs = Math.max(0, (this.sendAt.get(row.owner ?? '') ?? 0) - Date.now());
    this.send(member, { t: 'ack', cid: row.cid, id: row.id, name: row.name, sendInMs });
  }

  react(member: Member, person: Person, kind: unknown) {
    if (typeof kind !== 'string' || !KINDS.includes(kind)) return this.send(member, { t: 'rnack' });
    const wait = (this.reactAt.get(person.id) ?? 0) - Date.now();
    if (wait > 0) return this.send(member, { t: 'rnack', retryInMs: wait });
    this.reactAt.set(person.id, Date.now() + this.settings.reactionCooldownMs);
    this.reactions[kind] = (this.reactions[kind] ?? 0) + 1;
    this.send(member, { t: 'rack', reactInMs: this.settings.reactionCooldownMs });
    this.schedule();
  }

  note = (person: Person, message: number | null, author: string | null) =>
    this.query('insert into chat_reports (training_id, user_id, message_id, author) values ($1, $2, $3, $4)', [
      this.id,
      person.id,
      message,
      author,
    ]);

  // ---- one step of the room, at most every 200 ms

  private schedule() {
    if (this.flushing) return;
    const isUrgent = this.writes.length > 0 || Object.keys(this.news).length > 0;
    const due = [
      isUrgent ? this.flushedAt + Math.max(FLUSH_MS, this.members.size / 20) : Infinity,
      Object.keys(this.reactions).length > 0 ? this.reactionsAt + 1_000 : Infinity,
      this.members.size !== this.viewersSaid && this.members.size > 0 ? this.viewersAt + VIEWERS_MS : Infinity,
    ];
    const at = Math.min(...due);
    if (at === Infinity || (this.flushTimer && this.flushAt <= at)) return;
    if (this.flushTimer) clearTimeout(this.flushTimer);
    this.flushAt = at;
    this.flushTimer = setTimeout(
      () => {
        this.flushTimer = null;
        this.flushing = this.flush()
          .catch((error) => console.error('chat', error))
          .then(() => {
            this.flushing = null;
            this.schedule();
          });
      },
      Math.max(0, at - Date.now()),
    );
  }

  private async flush() {
    const writes = this.writes.splice(0);
    const news = this.news;
    this.news = {};
    const rows = await this.store(writes);
    const now = Date.now();
    this.flushedAt = now;
    const batch: Record<string, any> = { ...news };
    for (const row of rows) {
      if (row) batch.add = [...(batch.add ?? []), toMessage(row)];
    }
    if (batch.add) {
      batch.add.sort((a: Message, b: Message) => a.id - b.id);
      const ids = new Set(batch.add.map((message: Message) => message.id));
      const others = this.messages.filter((message) => !ids.has(message.id));
      this.messages = [...others, ...batch.add].sort((a, b) => a.id - b.id).slice(-HISTORY);
    }
    if (now - this.reactionsAt >= 1_000 && Object.keys(this.reactions).length > 0) {
      batch.rx = this.reactions;
      this.reactions = {};
      this.reactionsAt = now;
    }
    if (now - this.viewersAt >= VIEWERS_MS && this.members.size !== this.viewersSaid) {
      batch.viewers ??= this.members.size;
      this.viewersSaid = this.members.size;
      this.viewersAt = now;
    }
    // the writer first learns that it is hers
    writes.forEach(({ member, done }, place) => {
      const row = rows[place] ?? null;
      if (row?.cid) this.acknowledge(member, row);
      done(row);
    });
    if (Object.keys(batch).length === 0) return;
    this.rev += 1;
    this.broadcast({ t: 'batch', room: this.id, rev: this.rev, ...batch });
  }

  /** In one statement, however many came together. Without an answer the phone repeats them. */
  private async store(writes: Write[]): Promise<(Row | null)[]> {
    if (writes.length === 0) return [];
    try {
      const { rows } = await this.query(
        `with w as (
           select w.*, nextval(pg_get_serial_sequence('chat_messages', 'id')) as id from (
             select * from jsonb_to_recordset($2)
               as w (place int, user_id uuid, cid text, author text, name text, text text, is_staff boolean)
             where user_id is null or exists (select from auth.users where id = w.user_id)
             order by place
           ) w
         ), stored as (
           insert into chat_messages (id, training_id, user_id, cid, author, name, text, is_staff)
           select id, $1, user_id, cid, author, name, text, is_staff from w
         ) select place, id from w`,
        [
          this.id,
          JSON.stringify(
            writes.map(({ row }, place) => ({
              place,
              user_id: row.owner,
              cid: row.cid,
              author: row.a,
              name: row.name,
              text: row.text,
              is_staff: row.admin ?? false,
            })),
          ),
        ],
      );
      const ids = new Map(rows.map((row: any) => [row.place, Number(row.id)]));
      return writes.map(({ key, row }, place) => {
        const id = ids.get(place);
        if (!id) return null; // her account is gone
        const stored = { ...row, id };
        if (row.cid) this.written.set(key, stored);
        return stored;
      });
    } catch (error) {
      console.error('chat', error);
      for (const { key, row } of writes) {
        this.written.delete(key);
        this.sendAt.delete(row.owner ?? '');
      }
      return writes.map(() => null);
    }
  }

  private broadcast(frame: object) {
    const json = JSON.stringify(frame);
    for (const member of this.members) this.send(member, json);
  }

  tick = () => this.broadcast({ t: 'tick', room: this.id, rev: this.rev });

  async settle() {
    if (this.flushTimer) clearTimeout(this.flushTimer);
    await this.flushing;
    await this.flush();
  }

  // ---- moderators and tests

  async control(order: Record<string, any>) {
    const remember = () =>
      this.query(
        `insert into chat_rooms (training_id, is_closed, settings) values ($1, $2, $3)
         on conflict (training_id) do update set is_closed = excluded.is_closed, settings = excluded.settings`,
        [this.id, this.isClosed, JSON.stringify(this.settings)],
      );
    if (order.end) {
      await this.query('update trainings set live_ended_at = $2 where id = $1', [this.id, new Date().toISOString()]);
      await this.readDay();
    }
    if (order.chatClosed !== undefined) {
      this.isClosed = order.chatClosed;
      await remember();
      this.news.state = { ...this.news.state, chatClosed: this.isClosed };
    }
    if (order.settings) {
      this.settings = { ...this.settings, ...order.settings };
      await remember();
      this.news.state = { ...this.news.state, settings: this.settings };
    }
    if (order.say) {
      const { name, text, admin } = order.say;
      const a = admin ? '~admin' : createHmac('sha256', 'say').update(name).digest('base64url').slice(0, 16);
      const row = { a, name, text, ...(admin && { admin: true as const }), owner: null, cid: null, deleted: false };
      this.writes.push({ key: '', row, member: {} as Member, done: () => {} });
    }
    if (order.del) await this.remove('id', order.del);
    if (order.delAuthors) await this.remove('author', order.delAuthors);
    if (order.restore) await this.restore(order.restore);
    if (order.rx) this.reactions = { ...this.reactions, ...order.rx };
    if (order.viewers !== undefined) this.news.viewers = order.viewers;
    if (order.skipRev) this.rev += 1;
    for (const member of this.members) {
      if (order.drop) member.socket.terminate();
      if (order.bye) this.send(member, { t: 'bye', retryInMs: order.bye.retryInMs });
      if (order.error) this.send(member, { t: 'error', ...order.error });
    }
    this.schedule();
  }

  private async remove(column: 'id' | 'author', values: unknown[]) {
    const { rows } = await this.query(
      `update chat_messages set deleted_at = now()
       where training_id = $1 and deleted_at is null and ${column}::text = any (select jsonb_array_elements_text($2)) returning id`,
      [this.id, JSON.stringify(values)],
    );
    const gone = new Set(rows.map((row: any) => Number(row.id)));
    this.messages = this.messages.filter((message) => !gone.has(message.id));
    this.history.rev = -1;
    for (const row of this.written.values()) if ('id' in row && gone.has(row.id)) row.deleted = true;
    const name = column === 'id' ? 'del' : 'delAuthors';
    this.news[name] = [...(this.news[name] ?? []), ...values];
  }

  /** A restored message is a new one to the others; its row, and with it her client id, stays. */
  private async restore(ids: number[]) {
    const { rows } = await this.query(
      `update chat_messages set was = id, id = nextval(pg_get_serial_sequence('chat_messages', 'id')), deleted_at = null
       where training_id = $1 and deleted_at is not null and id = any (select jsonb_array_elements_text($2)::bigint)
       returning id, cid, user_id, author, name, text, is_staff, was, deleted_at`,
      [this.id, JSON.stringify(ids)],
    );
    for (const found of rows) {
      const row = toRow(found);
      if (found.user_id) this.written.set(`${found.user_id} ${found.cid}`, row);
      this.news.add = [...(this.news.add ?? []), toMessage(row)];
    }
  }
}

const toRow = (row: any): Row => {
  const isErased = !row.user_id && row.cid;
  return {
    id: Number(row.id),
    name: isErased ? 'Usunięte konto' : row.name,
    text: row.text,
    a: isErased ? '~erased' : row.author,
    ...(row.is_staff && !isErased && { admin: true as const }),
    ...(row.was && { was: Number(row.was) }),
    owner: row.user_id,
    cid: row.cid,
    deleted: Boolean(row.deleted_at),
  };
};

const toMessage = ({ id, name, text, a, admin, was }: Message): Message => ({
  id,
  name,
  text,
  a,
  ...(admin && { admin }),
  ...(was && { was }),
});

function read(text: string): Record<string, unknown> | null {
  try {
    const value = JSON.parse(text);
    return typeof value === 'object' && value && !Array.isArray(value) ? value : null;
  } catch {
    return null;
  }
}

// Signs that turn the direction of writing, or add lines, would disturb the rows around them.
const clean = (text: string) =>
  text
    .toWellFormed()
    .replace(/[\u202A-\u202E\u2066-\u2069]/gu, '')
    .replace(/[\p{Cc}\u2028\u2029]+/gu, ' ')
    .trim();

function displayName(first?: string | null, last?: string | null) {
  const initial = [...clean(last ?? '')][0];
  const name = [...clean(first ?? '')].slice(0, 30).join('') || 'Bez imienia';
  return initial ? `${name} ${initial}.` : name;
}
