import type { CSSProperties } from 'react';

type ClockTime = { hours: number; minutes: number };

/** A browser opens its clock only from a field that she touches. */
export const openTimePicker =
  (_from: ClockTime, _onPick: (time: Date) => void): (() => void) =>
  () => {};

type TimeInputProps = { value: string; onChange: (value: string) => void; label: string; style: object };

export const TimeInput = ({ value, onChange, label, style }: TimeInputProps) => (
  <input
    type="time"
    aria-label={label}
    value={value}
    // Empty while she is typing.
    onChange={({ target }) => target.value && onChange(target.value)}
    style={{ border: 0, ...(style as CSSProperties) }}
  />
);
