import type { ChatDatabase } from './chatDatabase.ts';
import { Room } from './room.ts';

/**
 * The rooms that are loaded in memory. A room is loaded when the first user joins, and removed after its live training.
 */
export class Rooms {
  private readonly roomById = new Map<string, Promise<Room | null>>();
  private readonly database: ChatDatabase;
  /** Secret that is used to create author keys from user ids. */
  private readonly secret: string;
  /** The refresh that is running now. Null if none is running. */
  private look: Promise<void> | null = null;

  constructor(database: ChatDatabase, secret: string) {
    this.database = database;
    this.secret = secret;
  }

  /** Returns the room, and loads it first if necessary. Returns null if there is no live training with this id. */
  open(id: string): Promise<Room | null> {
    if (!/^[1-9]\d{0,15}$/.test(id)) return Promise.resolve(null);
    const loadedRoom = this.roomById.get(id);
    if (loadedRoom) return loadedRoom;
    const newRoom = Room.open(id, this.database, this.secret);
    this.roomById.set(id, newRoom);
    const removeRoom = () => this.roomById.delete(id);
    newRoom.then((room) => room ?? removeRoom(), removeRoom);
    return newRoom;
  }

  /** Removes the room from memory. It is loaded from the database again when the next user joins. */
  forget(id: number) {
    this.roomById.delete(String(id));
  }

  /** Returns all rooms that are loaded in memory. */
  async all(): Promise<Room[]> {
    const rooms = await Promise.all([...this.roomById.values()].map((room) => room.catch(() => null)));
    return rooms.filter((room) => room !== null);
  }

  /**
   * Applies changes that were made in the database to all rooms. Only one refresh runs at a time. Otherwise a slow
   * backend would get more and more requests.
   */
  refresh() {
    this.look ??= this.refreshRooms().finally(() => {
      this.look = null;
    });
    return this.look;
  }

  private async refreshRooms() {
    for (const room of await this.all()) {
      try {
        if (!(await room.refresh())) this.roomById.delete(room.id);
      } catch (error) {
        console.error('chat', error); // The next refresh tries this room again.
      }
    }
  }
}
