import { onDataEvent } from '@/data/events';
import { useLiveDayStore } from '@/features/live/useLiveDayStore';

/** The floors below announce what happened; here the features above hear of it. */
export function connectFloors() {
  onDataEvent('signedOut', () => useLiveDayStore.getState().clearAll());
}
