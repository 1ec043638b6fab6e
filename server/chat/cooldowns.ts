/** Stores how long each user has to wait until they can send the next message or reaction. */
export class Cooldowns {
  /** End of each user's cooldown by user id, in milliseconds since 1970. */
  private readonly until = new Map<string, number>();

  start(userId: string, durationMs: number) {
    this.until.set(userId, Date.now() + durationMs);
  }
  end(userId: string) {
    this.until.delete(userId);
  }
  /** Returns the remaining time in milliseconds. Returns zero if the user doesn't have to wait. */
  left = (userId: string): number => Math.max(0, (this.until.get(userId) ?? 0) - Date.now());
}
