/** Who has to wait until when. */
export class Waits {
  private readonly until = new Map<string, number>();

  start(userId: string, ms: number) {
    this.until.set(userId, Date.now() + ms);
  }
  end(userId: string) {
    this.until.delete(userId);
  }
  left = (userId: string): number => Math.max(0, (this.until.get(userId) ?? 0) - Date.now());
}
