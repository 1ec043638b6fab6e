import { reloadAppAsync } from 'expo';
import { getCalendars } from 'expo-localization';

const readDeviceTimeZone = () => getCalendars()[0]?.timeZone;

/** JavaScript uses this time zone until the app restarts, even if the time zone of the device changes. */
const timeZoneAtStart = readDeviceTimeZone();

/**
 * Restarts the app if the time zone of the device has changed, for example because the user is travelling. Otherwise
 * the days of a plan and the reminders would still use the old time zone.
 */
export function reloadIfTimeZoneChanged(): void {
  if (readDeviceTimeZone() !== timeZoneAtStart) reloadAppAsync().catch(() => {});
}
