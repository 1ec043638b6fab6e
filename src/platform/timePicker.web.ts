type OpenTimePicker = (initialTime: { hours: number; minutes: number }, onPick: (time: Date) => void) => () => void;

/** A web page can't open a time picker of the system. */
export const openTimePicker: OpenTimePicker | null = null;
