export type { LiveDay } from './api';
export { LiveDayView } from './day/LiveDayView';
export { RecordingSoonDay } from './day/RecordingSoonDay';
export { joinLive } from './joinLive';
export { readLiveDayAfterFocus, useLiveDay } from './useLiveDay';
export { useLiveDayStore } from './useLiveDayStore';
