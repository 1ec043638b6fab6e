import { PostgrestClient } from '@supabase/postgrest-js';
import type { Tables } from '../../src/data/database.types.ts';
import {
  type ChatSettings,
  ERASED_AUTHOR_KEY,
  ERASED_AUTHOR_NAME,
  HISTORY_SIZE,
} from '../../src/features/chat/model/protocol.ts';
import type { ChangedEntry, Entry } from './messageLog.ts';
import { DEFAULT_CHAT_SETTINGS, getLiveTimes, type LiveDay } from './rules.ts';

export type TokenClaims = { sub: string; session_id?: string; exp: number };
type ChatUserRow = {
  /** Index of the user in the request, because the rows can be in a different order. */
  place: number;
  first_name: string | null;
  last_name: string | null;
  is_admin: boolean;
  program_ids: number[];
};
type LiveTrainingRow = {
  starts_at: string;
  live_ended_at: string | null;
  live_duration_minutes: number | null;
  program_id: number;
  programs: { published_at: string | null };
  chat_rooms: { is_closed: boolean; settings: Partial<ChatSettings> } | null;
};
type MessageRow = Tables<'chat_messages'>;
export type RoomRecord = { day: LiveDay; isClosed: boolean; settings: ChatSettings };

const toMessageEntry = (row: MessageRow): Entry => {
  const entry = { id: row.id, text: row.text, owner: row.user_id, cid: row.cid, ...(row.was && { was: row.was }) };
  // Only messages from users have a `cid`. If such a message has no user id, its author has deleted their account.
  if (!row.user_id && row.cid) return { ...entry, a: ERASED_AUTHOR_KEY, name: ERASED_AUTHOR_NAME };
  return { ...entry, a: row.author, name: row.name, ...(row.is_staff && { admin: true }) };
};

const UNIQUE_REPORT_COLUMNS = 'training_id,user_id,message_id,author';

export type ChatBackend = {
  url: string;
  serviceKey: string;
  /**
   * The secret that signs the access tokens. If it is undefined, the tokens are checked with the backend's public keys.
   */
  jwtSecret?: string;
  fetch?: typeof fetch;
};

/**
 * The rooms are refreshed one after another, so a slow request delays all of them. The timeout is also shorter than the
 * 10 seconds that the app waits for a response from the chat server.
 */
const BACKEND_REQUEST_TIMEOUT_MS = 8_000;

/** Creates a database client with the service key, which gives access to all rows. */
export const createServiceClient = ({ url, serviceKey, fetch }: ChatBackend) =>
  new PostgrestClient(`${url}/rest/v1`, {
    headers: { apikey: serviceKey, authorization: `Bearer ${serviceKey}` },
    fetch,
    timeout: BACKEND_REQUEST_TIMEOUT_MS,
    retry: false,
  });

/** Returns the data from a query. Throws its error if the query has failed. */
export async function runQuery<Result>(query: PromiseLike<{ data: unknown; error: unknown }>) {
  const { data, error } = await query;
  if (error) throw error;
  return data as Result;
}

/** Creates the functions with which the chat server reads and writes the database, through the backend's REST API. */
export function createChatDatabase(backend: ChatBackend) {
  const serviceClient = createServiceClient(backend);
  const selectMessages = (roomId: string) => serviceClient.from('chat_messages').select().eq('training_id', roomId);

  return {
    /**
     * Returns the users in the order of their claims. A user is undefined if their session has ended or if they are
     * banned.
     */
    async fetchUsers(claims: TokenClaims[]) {
      const p_guests = claims.map(({ sub, session_id }, index) => ({ place: index, user_id: sub, session_id }));
      const rows = await runQuery<ChatUserRow[]>(serviceClient.rpc('chat_guests', { p_guests }));
      const rowByIndex = new Map(rows.map((row) => [row.place, row]));
      return claims.map((_, index) => rowByIndex.get(index));
    },

    /** Returns a live training with its chat settings, or null if there is no live training with this id. */
    async room(id: string): Promise<RoomRecord | null> {
      const liveTrainingColumns =
        'starts_at, live_ended_at, live_duration_minutes, program_id, programs(published_at), chat_rooms(is_closed, settings)';
      const row = await runQuery<LiveTrainingRow | null>(
        serviceClient.from('trainings').select(liveTrainingColumns).eq('id', id).eq('day_type', 'live').maybeSingle(),
      );
      if (!row) return null;
      const liveTimes = getLiveTimes(row.starts_at, row.live_duration_minutes, row.live_ended_at);
      const day: LiveDay = { ...liveTimes, programId: row.program_id, isPublished: row.programs.published_at !== null };
      const { is_closed: isClosed = false, settings = {} } = row.chat_rooms ?? {};
      return { day, isClosed, settings: { ...DEFAULT_CHAT_SETTINGS, ...settings } };
    },

    /** Returns the newest messages in a room, sorted from the oldest to the newest. */
    async fetchNewestMessages(roomId: string) {
      const newestMessagesQuery = selectMessages(roomId)
        .is('deleted_at', null)
        .order('id', { ascending: false })
        .limit(HISTORY_SIZE);
      return (await runQuery<MessageRow[]>(newestMessagesQuery)).map(toMessageEntry).reverse();
    },

    /** Returns messages since `firstId` that a moderator has deleted, or whose author has deleted their account. */
    async fetchChangedMessages(roomId: string, firstId: number): Promise<ChangedEntry[]> {
      const changedFilter = 'deleted_at.not.is.null,and(user_id.is.null,cid.not.is.null)';
      // A hosted backend returns at most 1,000 rows. Sorted this way, the newest messages are always among them.
      const changedMessagesQuery = selectMessages(roomId)
        .gte('id', firstId)
        .or(changedFilter)
        .order('id', { ascending: false });
      const rows = await runQuery<MessageRow[]>(changedMessagesQuery);
      return rows.map((row) => ({ ...toMessageEntry(row), isDeleted: row.deleted_at !== null })).reverse();
    },

    /** Returns the ids of messages whose rows no longer exist, because a moderator has deleted them from the table. */
    async missing(ids: number[]): Promise<number[]> {
      const rows = await runQuery<{ id: number }[]>(serviceClient.from('chat_messages').select('id').in('id', ids));
      const existingIds = new Set(rows.map(({ id }) => id));
      return ids.filter((id) => !existingIds.has(id));
    },

    /**
     * Stores messages and returns their ids. `place` is the index of the message in `messages`. If the result contains
     * no row for a message, it was not stored: it was refused, or its author's account is banned or deleted.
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
        serviceClient.rpc('chat_write', { p_training_id: roomId, p_messages }),
      );
    },

    /** Gives restored messages new ids, so that they appear as the newest messages, and returns them. */
    restoreMessages: async (ids: number[]) =>
      (await runQuery<MessageRow[]>(serviceClient.rpc('chat_restore', { p_ids: ids }))).map(toMessageEntry),

    /** Stores a report about a message or an author. Does nothing if the user has already reported it. */
    report: (roomId: string, user_id: string, reportedItem: { message_id: number } | { author: string }) =>
      runQuery(
        serviceClient
          .from('chat_reports')
          .upsert(
            { training_id: roomId, user_id, ...reportedItem },
            { onConflict: UNIQUE_REPORT_COLUMNS, ignoreDuplicates: true },
          ),
      ),

    /** Deletes messages and reports after one year, as the privacy policy promises. */
    async deleteOldData() {
      const oneYearAgo = new Date();
      oneYearAgo.setFullYear(oneYearAgo.getFullYear() - 1);
      for (const table of ['chat_messages', 'chat_reports']) {
        await runQuery(serviceClient.from(table).delete().lt('created_at', oneYearAgo.toISOString()));
      }
    },
  };
}

export type ChatDatabase = ReturnType<typeof createChatDatabase>;
