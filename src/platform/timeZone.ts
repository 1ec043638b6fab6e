import { reloadAppAsync } from 'expo';
import { getCalendars } from 'expo-localization';

const readZone = () => getCalendars()[0]?.timeZone;

/** The engine keeps to the clock of the place where it has begun. */
const zoneAtStart = readZone();

/** After a journey the application begins anew: else her days and reminders would go on by the clock at home. */
export function followTimeZone(): void {
  if (readZone() !== zoneAtStart) reloadAppAsync().catch(() => {});
}
