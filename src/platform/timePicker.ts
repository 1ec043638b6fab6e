import { DateTimePickerAndroid } from '@react-native-community/datetimepicker';
import type { ComponentType } from 'react';
import type { TextStyle } from 'react-native';

type ClockTime = { hours: number; minutes: number };

/** Opens the system's clock. Gives the function that closes it unanswered. */
export function openTimePicker({ hours, minutes }: ClockTime, onPick: (time: Date) => void): () => void {
  DateTimePickerAndroid.open({
    mode: 'time',
    display: 'clock',
    is24Hour: true,
    // Any day on which each hour exists.
    value: new Date(2000, 0, 1, hours, minutes),
    onValueChange: (_event, time) => onPick(time),
  });
  return () => {
    DateTimePickerAndroid.dismiss('time').catch(() => {});
  };
}

type TimeInputProps = {
  /** "18:00" */
  value: string;
  onChange: (value: string) => void;
  label: string;
  style: TextStyle;
};

/** The field that stands in the page where no clock can be opened over it. */
export const TimeInput: ComponentType<TimeInputProps> | null = null;
