/** An answer may have been on its way for a while, and a few seconds keep nobody out of a live. */
const TOLERANCE_MS = 20_000;

/** How far the server's clock is ahead of the phone's. */
let ahead = 0;

/** Learns from the `Date` of an answer: it was written some time after the question. */
export function hearServerTime(date: string | null, askedAt: number): void {
  const told = Date.parse(date ?? '');
  if (Number.isNaN(told)) return;
  const least = told - Date.now();
  const most = told + 1000 - askedAt;
  const canBe = (guess: number) => guess > least - TOLERANCE_MS && guess < most + TOLERANCE_MS;
  // What is known stays while it can be true: else the time would jump a little with every answer.
  if (!canBe(ahead)) ahead = canBe(0) ? 0 : least;
}

/** 0 unless her phone's clock is wrong. */
export const serverAhead = (): number => ahead;

/** For what begins for everybody at once. Her phone may be an hour off, and she would not get in. */
export const serverNow = (): number => Date.now() + ahead;
