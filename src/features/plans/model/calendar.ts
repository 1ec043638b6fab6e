/** Calendar days of the phone's own time zone: one may have 23 or 25 hours, so days are never counted in milliseconds. */

export function startOfDay(time: number | Date): Date {
  const day = new Date(time);
  day.setHours(0, 0, 0, 0);
  return day;
}

/** Keeps the hour of the day. */
export function addDays(date: Date, days: number): Date {
  const moved = new Date(date);
  moved.setDate(moved.getDate() + days);
  return moved;
}

const dayNumber = (date: Date) => Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()) / 86_400_000;

/** Calendar days from one date to the other, negative when the other is earlier. */
export const daysBetween = (from: Date, to: Date) => dayNumber(to) - dayNumber(from);

export const isSameDay = (a: Date, b: Date) => daysBetween(a, b) === 0;
