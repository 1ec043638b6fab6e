import { PostgrestClient } from '@supabase/postgrest-js';
import {
  type ChatSettings,
  ERASED_AUTHOR_KEY,
  ERASED_AUTHOR_NAME,
  HISTORY_SIZE,
} from '../../src/features/chat/model/protocol.ts';
import type { ChangedEntry, Entry } from './messageLog.ts';
import { DEFAULT_SETTINGS, getLiveTimes, type LiveDay } from './rules.ts';

export type TokenClaims = { sub: string; session_id?: string; exp: number };
type UserRow = {
  /** Index of the user in the request. */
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
export type RoomRecord = { day: LiveDay; isClosed: boolean; settings: ChatSettings };

const toEntry = (row: MessageRow): Entry => {
  const entry = { id: row.id, text: row.text, owner: row.user_id, cid: row.cid, ...(row.was && { was: row.was }) };
  // Only messages of users have a `cid`. Without a user id, the author has deleted their account.
  if (!row.user_id && row.cid) return { ...entry, a: ERASED_AUTHOR_KEY, name: ERASED_AUTHOR_NAME };
  return { ...entry, a: row.author, name: row.name, ...(row.is_staff && { admin: true }) };
};

const REPORT_UNIQUE_COLUMNS = 'training_id,user_id,message_id,author';

export type ChatBackend = {
  url: string;
  serviceKey: string;
  /** The secret that signs the access tokens. Without it, they are checked with the backend's public keys. */
  jwtSecret?: string;
  fetch?: typeof fetch;
};

/**
 * Timeout of each request. The rooms are refreshed one after another, so a slow request delays all of them. It is
 * shorter than the 10 seconds that the app waits for an answer.
 */
const REQUEST_TIMEOUT_MS = 8_000;

/** Creates a database client that has access to all rows. */
export const createServiceClient = ({ url, serviceKey, fetch }: ChatBackend) =>
  new PostgrestClient(`${url}/rest/v1`, {
    headers: { apikey: serviceKey, authorization: `Bearer ${serviceKey}` },
    fetch,
    timeout: REQUEST_TIMEOUT_MS,
    retry: false,
  });

/** Returns the data of a query, and throws its error if it has failed. */
export async function runQuery<Result>(query: PromiseLike<{ data: unknown; error: unknown }>) {
  const { data, error } = await query;
  if (error) throw error;
  return data as Result;
}

/** All queries of the chat server. They go through the REST API of the backend. */
export function createChatDatabase(backend: ChatBackend) {
  const client = createServiceClient(backend);
  const selectMessages = (roomId: string) => client.from('chat_messages').select().eq('training_id', roomId);

  return {
    /**
     * Returns the users in the order of the claims. A user is undefined when their session has ended or they are
     * banned.
     */
    async fetchUsers(claims: TokenClaims[]) {
      const p_guests = claims.map(({ sub, session_id }, index) => ({ place: index, user_id: sub, session_id }));
      const rows = await runQuery<UserRow[]>(client.rpc('chat_guests', { p_guests }));
      const rowByIndex = new Map(rows.map((row) => [row.place, row]));
      return claims.map((_, index) => rowByIndex.get(index));
    },

    /** Returns the live of a room with its chat settings, or null when there is no live with this id. */
    async room(id: string): Promise<RoomRecord | null> {
      const columns =
        'starts_at, live_ended_at, live_duration_minutes, program_id, programs(published_at), chat_rooms(is_closed, settings)';
      const row = await runQuery<DayRow | null>(
        client.from('trainings').select(columns).eq('id', id).eq('day_type', 'live').maybeSingle(),
      );
      if (!row) return null;
      const times = getLiveTimes(row.starts_at, row.live_duration_minutes, row.live_ended_at);
      const day: LiveDay = { ...times, programId: row.program_id, isPublished: row.programs.published_at !== null };
      const { is_closed: isClosed = false, settings = {} } = row.chat_rooms ?? {};
      return { day, isClosed, settings: { ...DEFAULT_SETTINGS, ...settings } };
    },

    /** The oldest of these messages comes first. */
    async fetchNewestMessages(roomId: string) {
      const newest = selectMessages(roomId)
        .is('deleted_at', null)
        .order('id', { ascending: false })
        .limit(HISTORY_SIZE);
      return (await runQuery<MessageRow[]>(newest)).map(toEntry).reverse();
    },

    /** Returns the messages since `firstId` that a moderator has deleted, or whose author has deleted their account. */
    async fetchChangedMessages(roomId: string, firstId: number): Promise<ChangedEntry[]> {
      const changedFilter = 'deleted_at.not.is.null,and(user_id.is.null,cid.not.is.null)';
      // A hosted backend returns at most 1,000 rows. The newest messages must be among them.
      const newest = selectMessages(roomId).gte('id', firstId).or(changedFilter).order('id', { ascending: false });
      const rows = await runQuery<MessageRow[]>(newest);
      return rows.map((row) => ({ ...toEntry(row), isDeleted: row.deleted_at !== null })).reverse();
    },

    /** Returns the ids that are no longer in the database. A moderator can delete the whole row of a message. */
    async missing(ids: number[]): Promise<number[]> {
      const rows = await runQuery<{ id: number }[]>(client.from('chat_messages').select('id').in('id', ids));
      const existingIds = new Set(rows.map(({ id }) => id));
      return ids.filter((id) => !existingIds.has(id));
    },

    /**
     * Stores messages and returns their ids. `place` is the index of the message in `messages`. A message without a
     * result was not stored, because it was refused or its author's account is banned or deleted.
     */
    storeMessages: (roomId: string, messages: { entry: Omit<Entry, 'id'>; refusal: object | null }[]) => {
      const p_messages = messages.map(({ entry, refusal }, index) => ({
        place: index,
        user_id: entry.owner,
        cid: entry.cid,
        author: entry.a,
        name: entry.name,
        text: entry.text,
        is_staff: entry.admin ?? false,
        is_refused: refusal !== null,
      }));
      return runQuery<{ place: number; id: number; is_new: boolean }[]>(
        client.rpc('chat_write', { p_training_id: roomId, p_messages }),
      );
    },

    /** Gives restored messages new ids, and returns them. */
    restoreMessages: async (ids: number[]) =>
      (await runQuery<MessageRow[]>(client.rpc('chat_restore', { p_ids: ids }))).map(toEntry),

    /** Stores the report of a message or of an author. Nothing changes if the user has reported it before. */
    report: (roomId: string, user_id: string, subject: { message_id: number } | { author: string }) =>
      runQuery(
        client
          .from('chat_reports')
          .upsert(
            { training_id: roomId, user_id, ...subject },
            { onConflict: REPORT_UNIQUE_COLUMNS, ignoreDuplicates: true },
          ),
      ),

    /** Deletes messages and reports after one year, as the privacy policy promises. */
    async deleteOldData() {
      const yearAgo = new Date();
      yearAgo.setFullYear(yearAgo.getFullYear() - 1);
      for (const table of ['chat_messages', 'chat_reports']) {
        await runQuery(client.from(table).delete().lt('created_at', yearAgo.toISOString()));
      }
    },
  };
}

export type ChatDatabase = ReturnType<typeof createChatDatabase>;
