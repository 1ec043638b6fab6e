import { clockTime } from '@/platform/calendar';

const LIVE_TIME_ZONE = 'Europe/Warsaw';

const clockIn = (timeZone: string) =>
  new Intl.DateTimeFormat('pl-PL', { timeZone, hour: '2-digit', minute: '2-digit', hourCycle: 'h23' });

const warsawClock = clockIn(LIVE_TIME_ZONE);
const warsawDay = new Intl.DateTimeFormat('pl-PL', {
  timeZone: LIVE_TIME_ZONE,
  weekday: 'long',
  day: 'numeric',
  month: 'long',
});

function deviceTime(date: Date, timeZone?: string): string {
  if (timeZone) {
    try {
      return clockIn(timeZone).format(date);
    } catch {
      // A phone may name a zone that the formatter does not know.
    }
  }
  return clockTime(date);
}

/** "18:00", or "18:00 (czasu polskiego)" where her own clock reads another hour. */
export function formatLiveTime(date: Date, deviceTimeZone?: string): string {
  const time = warsawClock.format(date);
  if (deviceTimeZone === LIVE_TIME_ZONE || deviceTime(date, deviceTimeZone) === time) return time;
  return `${time} (czasu polskiego)`;
}

/** "czwartek, 5 marca" */
export const formatLiveDate = (date: Date) => warsawDay.format(date);
