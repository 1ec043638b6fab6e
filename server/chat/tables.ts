import { PostgrestClient } from '@supabase/postgrest-js';
import {
  type ChatSettings,
  ERASED_AUTHOR_KEY,
  ERASED_AUTHOR_NAME,
  HISTORY_SIZE,
} from '../../src/features/chat/model/protocol.ts';
import type { Entry, LostEntry } from './log.ts';
import { type Day, liveTimes, USUAL_SETTINGS } from './rules.ts';

export type Claims = { sub: string; session_id?: string; exp: number };
type GuestRow = {
  place: number;
  first_name: string | null;
  last_name: string | null;
  is_admin: boolean;
  program_ids: number[];
};
type DayRow = {
  starts_at: string;
  live_ended_at: string | null;
  live_duration_minutes: number | null;
  program_id: number;
  programs: { published_at: string | null };
  chat_rooms: { is_closed: boolean; settings: Partial<ChatSettings> } | null;
};
type MessageRow = {
  id: number;
  user_id: string | null;
  cid: string | null;
  author: string;
  name: string;
  text: string;
  is_staff: boolean;
  was: number | null;
  deleted_at: string | null;
};
export type RoomRecord = { day: Day; isClosed: boolean; settings: ChatSettings };

const toEntry = (row: MessageRow): Entry => {
  const entry = { id: row.id, text: row.text, owner: row.user_id, cid: row.cid, ...(row.was && { was: row.was }) };
  // whoever wrote it has deleted her account
  if (!row.user_id && row.cid) return { ...entry, a: ERASED_AUTHOR_KEY, name: ERASED_AUTHOR_NAME };
  return { ...entry, a: row.author, name: row.name, ...(row.is_staff && { admin: true }) };
};

const REPORT = 'training_id,user_id,message_id,author';

export type ChatBackend = {
  url: string;
  serviceKey: string;
  /** Signs the tokens of the users. Without it they are checked with the backend's public keys. */
  jwtSecret?: string;
  fetch?: typeof fetch;
};

/** All rooms wait for one answer; the phones give up after ten seconds. */
const ANSWER_MS = 8_000;

export const operator = ({ url, serviceKey, fetch }: ChatBackend) =>
  new PostgrestClient(`${url}/rest/v1`, {
    headers: { apikey: serviceKey, authorization: `Bearer ${serviceKey}` },
    fetch,
    timeout: ANSWER_MS,
    retry: false,
  });

export async function ask<Result>(query: PromiseLike<{ data: unknown; error: unknown }>) {
  const { data, error } = await query;
  if (error) throw error;
  return data as Result;
}

/** All that the chat reads and writes, through the backend's own interface. */
export function openTables(backend: ChatBackend) {
  const client = operator(backend);
  const messages = (room: string) => client.from('chat_messages').select().eq('training_id', room);

  return {
    /** In the order of the claims; nothing for whoever has no session any more. */
    async guests(claims: Claims[]) {
      const p_guests = claims.map(({ sub, session_id }, place) => ({ place, user_id: sub, session_id }));
      const rows = await ask<GuestRow[]>(client.rpc('chat_guests', { p_guests }));
      const byPlace = new Map(rows.map((row) => [row.place, row]));
      return claims.map((_, place) => byPlace.get(place));
    },

    async room(id: string): Promise<RoomRecord | null> {
      const columns =
        'starts_at, live_ended_at, live_duration_minutes, program_id, programs(published_at), chat_rooms(is_closed, settings)';
      const row = await ask<DayRow | null>(
        client.from('trainings').select(columns).eq('id', id).eq('day_type', 'live').maybeSingle(),
      );
      if (!row) return null;
      const times = liveTimes(row.starts_at, row.live_duration_minutes, row.live_ended_at);
      const day: Day = { ...times, programId: row.program_id, isPublic: row.programs.published_at !== null };
      const { is_closed: isClosed = false, settings = {} } = row.chat_rooms ?? {};
      return { day, isClosed, settings: { ...USUAL_SETTINGS, ...settings } };
    },

    async newestMessages(room: string) {
      const newest = messages(room).is('deleted_at', null).order('id', { ascending: false }).limit(HISTORY_SIZE);
      return (await ask<MessageRow[]>(newest)).map(toEntry).reverse();
    },

    /** What became of messages from this one on: taken away by a moderator, or without an author since. */
    async lostMessages(room: string, from: number): Promise<LostEntry[]> {
      const isLost = 'deleted_at.not.is.null,and(user_id.is.null,cid.not.is.null)';
      // a hosted backend answers with no more than a thousand rows: the newest count
      const newest = messages(room).gte('id', from).or(isLost).order('id', { ascending: false });
      const rows = await ask<MessageRow[]>(newest);
      return rows.map((row) => ({ ...toEntry(row), isDeleted: row.deleted_at !== null })).reverse();
    },

    /** Those that are no longer there: a moderator may take away a whole row. */
    async missing(ids: number[]): Promise<number[]> {
      const rows = await ask<{ id: number }[]>(client.from('chat_messages').select('id').in('id', ids));
      const left = new Set(rows.map(({ id }) => id));
      return ids.filter((id) => !left.has(id));
    },

    /** Answers by the place in the list; nothing for whom there is nothing to tell. */
    write: (room: string, writings: { entry: Omit<Entry, 'id'>; refused: object | null }[]) => {
      const p_messages = writings.map(({ entry, refused }, place) => ({
        place,
        user_id: entry.owner,
        cid: entry.cid,
        author: entry.a,
        name: entry.name,
        text: entry.text,
        is_staff: entry.admin ?? false,
        is_refused: refused !== null,
      }));
      return ask<{ place: number; id: number; is_new: boolean }[]>(
        client.rpc('chat_write', { p_training_id: room, p_messages }),
      );
    },

    restore: async (ids: number[]) =>
      (await ask<MessageRow[]>(client.rpc('chat_restore', { p_ids: ids }))).map(toEntry),

    report: (room: string, user_id: string, about: { message_id: number } | { author: string }) =>
      ask(
        client
          .from('chat_reports')
          .upsert({ training_id: room, user_id, ...about }, { onConflict: REPORT, ignoreDuplicates: true }),
      ),

    /** The privacy policy promises that nothing said outlasts a year. */
    async forgetOld() {
      const yearAgo = new Date();
      yearAgo.setFullYear(yearAgo.getFullYear() - 1);
      for (const table of ['chat_messages', 'chat_reports']) {
        await ask(client.from(table).delete().lt('created_at', yearAgo.toISOString()));
      }
    },
  };
}

export type Tables = ReturnType<typeof openTables>;
