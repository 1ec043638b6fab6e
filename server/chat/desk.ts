import type { RefusalReason } from '../../src/features/chat/model/protocol.ts';
import type { Guest } from './guest.ts';
import type { Entry } from './log.ts';
import type { Tables } from './tables.ts';

/** A message on its way into the tables. */
export type Writing = {
  entry: Omit<Entry, 'id'>;
  /** She can have written it earlier, before there was a reason: so the tables are asked all the same. */
  refused: { reason: RefusalReason; retryInMs?: number } | null;
  /** Who waits for the answer; after a reconnect it is another socket. */
  guest: Guest | null;
};
export type Filed = Writing & { id?: number; isNew: boolean };

/** A hosted backend answers with no more than a thousand rows. */
const AT_ONCE = 500;

/** Where messages wait until they are stored, many at once. */
export class Desk {
  private waiting: Writing[] = [];
  private readonly room: string;
  private readonly tables: Tables;

  constructor(room: string, tables: Tables) {
    this.room = room;
    this.tables = tables;
  }

  get isEmpty() {
    return this.waiting.length === 0;
  }

  find = (owner: string, cid: string) => this.waiting.find(({ entry }) => entry.cid === cid && entry.owner === owner);

  put = (writing: Writing) => this.waiting.push(writing);

  async file(): Promise<Filed[]> {
    const writings = this.waiting.slice(0, AT_ONCE);
    if (writings.length === 0) return [];
    const rows = await this.tables.write(this.room, writings).catch((error: unknown) => {
      console.error('chat', error);
      return null;
    });
    this.waiting = this.waiting.slice(writings.length);
    // without an answer from the tables there is none for the phones either
    if (!rows) return writings.map((writing) => ({ ...writing, refused: null, isNew: false }));
    const byPlace = new Map(rows.map((row) => [row.place, row]));
    return writings.map((writing, place) => {
      const row = byPlace.get(place);
      return { ...writing, id: row?.id, isNew: row?.is_new ?? false };
    });
  }
}
