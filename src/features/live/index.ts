// The views of the day are not here: Today needs only the way into the live room, and would load their pages with it.

export type { LiveDay } from './api';
export { joinLive } from './joinLive';
export { readLiveDayAfterFocus } from './liveDayCache';
export { useLiveDay } from './useLiveDay';
export { useLiveDayStore } from './useLiveDayStore';
