type OpenTimePicker = (initialTime: { hours: number; minutes: number }, onPick: (time: Date) => void) => () => void;

/** A web page can't open the time picker of the operating system. */
export const openTimePicker: OpenTimePicker | null = null;
