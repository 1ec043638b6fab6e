export type Clock = {
  setTimeout(run: () => void, ms: number): ReturnType<typeof setTimeout>;
  clearTimeout(handle: ReturnType<typeof setTimeout>): void;
};

/** At most one timer of each name. */
export function createTimers<Name extends string>(clock: Clock) {
  const pending = new Map<Name, ReturnType<Clock['setTimeout']>>();
  return {
    has: (name: Name) => pending.has(name),
    start(name: Name, ms: number, run: () => void) {
      const handle = clock.setTimeout(() => {
        pending.delete(name);
        run();
      }, ms);
      pending.set(name, handle);
    },
    clear(...names: Name[]) {
      for (const name of names) {
        const handle = pending.get(name);
        if (handle !== undefined) clock.clearTimeout(handle);
        pending.delete(name);
      }
    },
  };
}
