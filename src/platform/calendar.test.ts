import { describe, expect, it } from 'vitest';
import { addDays, daysBetween, formatDayMonth, formatIsoDate, isSameDay, startOfDay, startOfWeek } from './calendar';

describe('calendar days in Warsaw', () => {
  it.each([
    ['the day with 23 hours in spring', '2026-03-28T23:30', '2026-03-30T00:10', 2],
    ['the day with 25 hours in autumn', '2026-10-24T00:10', '2026-10-26T23:50', 2],
    ['midnight', '2026-10-05T23:59', '2026-10-06T00:00', 1],
    ['midnight, backwards', '2026-10-06T00:00', '2026-10-05T23:59', -1],
    ['a leap day', '2028-02-28T12:00', '2028-03-01T12:00', 2],
  ])('counts the days across %s', (_name, from, to, days) => {
    expect(daysBetween(from, to)).toBe(days);
  });

  it.each([
    ['2026-03-28T00:00', '2026-03-29'],
    ['2026-10-25T00:00', '2026-10-26'],
    ['2026-12-31T18:45', '2027-01-01'],
  ])('adds one day to %s and keeps the time of day', (from, expectedIsoDate) => {
    const movedDate = addDays(from, 1);
    expect(formatIsoDate(movedDate)).toBe(expectedIsoDate);
    expect(movedDate.getHours()).toBe(new Date(from).getHours());
  });

  it.each([
    ['a Monday', '2026-10-05T00:00'],
    ['a Sunday', '2026-10-11T23:59'],
  ])('finds the start of the week of %s', (_name, time) => {
    expect(startOfWeek(time)).toEqual(startOfDay('2026-10-05T12:00'));
  });

  it('converts a UTC time to the local day', () => {
    expect(isSameDay('2026-10-05T22:30:00Z', '2026-10-06T12:00')).toBe(true);
    expect(formatDayMonth('2026-10-05T22:30:00Z')).toBe('06.10');
  });
});
