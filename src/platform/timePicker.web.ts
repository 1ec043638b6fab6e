type OpenTimePicker = (from: { hours: number; minutes: number }, onPick: (time: Date) => void) => () => void;

/** A browser has no clock that an application could open. */
export const openTimePicker: OpenTimePicker | null = null;
