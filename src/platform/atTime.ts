/** A timer holds 24 days at most, and loses time while the phone sleeps. */
const LONGEST_WAIT_MS = 21_600_000;

/** Runs the work at a time, however far ahead; at once when it has passed. Returns the cancel function. */
export function atTime(time: number, run: () => void): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const wait = () => {
    const left = time - Date.now();
    if (left <= 0) run();
    else timer = setTimeout(wait, Math.min(left, LONGEST_WAIT_MS));
  };
  wait();
  return () => clearTimeout(timer);
}
