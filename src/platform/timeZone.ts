import { reloadAppAsync } from 'expo';
import { getCalendars } from 'expo-localization';

const readTimeZone = () => getCalendars()[0]?.timeZone;

/** The JavaScript engine uses this time zone until the app restarts. */
const timeZoneAtStart = readTimeZone();

/**
 * Restarts the app if the time zone of the device has changed, for example on a journey. Otherwise the days of a plan
 * and the reminders would follow the old time zone.
 */
export function reloadIfTimeZoneChanged(): void {
  if (readTimeZone() !== timeZoneAtStart) reloadAppAsync().catch(() => {});
}
