/** How long each user has to wait until they can write or react again. */
export class Cooldowns {
  /** End of the cooldown by user id. */
  private readonly until = new Map<string, number>();

  start(userId: string, durationMs: number) {
    this.until.set(userId, Date.now() + durationMs);
  }
  end(userId: string) {
    this.until.delete(userId);
  }
  /** Remaining time in milliseconds. Zero when the user need not wait. */
  left = (userId: string): number => Math.max(0, (this.until.get(userId) ?? 0) - Date.now());
}
