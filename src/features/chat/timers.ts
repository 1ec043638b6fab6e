/** The platform's timers, or a test's. */
export type Timers = {
  setTimeout: (run: () => void, ms: number) => unknown;
  clearTimeout: (timer: never) => void;
};

/** One timer for each name: starting it anew ends the one before. */
export function namedTimers<Name extends string>(platform: Timers) {
  const running = new Map<Name, unknown>();
  const cancel = (name: Name) => {
    platform.clearTimeout(running.get(name) as never);
    running.delete(name);
  };
  return {
    start(name: Name, ms: number, run: () => void) {
      cancel(name);
      const timer = platform.setTimeout(() => {
        if (running.get(name) !== timer) return;
        running.delete(name);
        run();
      }, ms);
      running.set(name, timer);
    },
    cancel,
    cancelAll: () => {
      for (const name of [...running.keys()]) cancel(name);
    },
    isRunning: (name: Name) => running.has(name),
  };
}
