// Escape goes back from the first screen on.
import '@/platform/hardwareBack';
import { onDataEvent } from '@/data/events';
import { forgetUnsavedOf } from '@/features/day/unsavedTrainings';
import { useLiveDayStore } from '@/features/live/useLiveDayStore';

/** The floors below announce what happened; here the features above hear of it. */
export function connectFloors() {
  onDataEvent('planLeft', ({ programId }) => forgetUnsavedOf(programId));
  onDataEvent('signedOut', () => useLiveDayStore.getState().clearAll());
}
