import { Room } from './room.ts';
import type { Tables } from './tables.ts';

/** The rooms that somebody has asked for, until their live is over. */
export class Rooms {
  private readonly opened = new Map<string, Promise<Room | null>>();
  private readonly tables: Tables;
  private readonly secret: string;
  private look: Promise<void> | null = null;

  constructor(tables: Tables, secret: string) {
    this.tables = tables;
    this.secret = secret;
  }

  open(id: string): Promise<Room | null> {
    if (!/^[1-9]\d{0,15}$/.test(id)) return Promise.resolve(null);
    const known = this.opened.get(id);
    if (known) return known;
    const opening = Room.open(id, this.tables, this.secret);
    this.opened.set(id, opening);
    const forget = () => this.opened.delete(id);
    opening.then((room) => room ?? forget(), forget);
    return opening;
  }

  /** Its next guests find it as the tables have it. */
  forget(id: number) {
    this.opened.delete(String(id));
  }

  async all(): Promise<Room[]> {
    const rooms = await Promise.all([...this.opened.values()].map((room) => room.catch(() => null)));
    return rooms.filter((room) => room !== null);
  }

  /** Follows what has changed in the tables, with one look at a time: a slow backend would get ever more of them. */
  refresh() {
    this.look ??= this.lookAround().finally(() => {
      this.look = null;
    });
    return this.look;
  }

  /** A failed look is repeated with the next. */
  private async lookAround() {
    for (const room of await this.all()) {
      try {
        if (!(await room.refresh())) this.opened.delete(room.id);
      } catch (error) {
        console.error('chat', error);
      }
    }
  }
}
