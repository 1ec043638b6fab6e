import { expect, it } from 'vitest';
import { formatLiveDate, formatLiveTime } from './formatLiveTime';

it('formats the start in Polish time', () => {
  const [winterDate, eveningDate] = [new Date('2026-01-15T17:00:00Z'), new Date('2026-03-05T17:00:00Z')];
  expect(
    ['Europe/Warsaw', 'Europe/Paris', 'Europe/London', 'Mars/Base'].map((zone) => formatLiveTime(winterDate, zone)),
  ).toEqual(['18:00', '18:00', '18:00 (czasu polskiego)', '18:00']);
  expect(formatLiveTime(new Date('2026-01-15T23:05:00Z'))).toBe('00:05');
  expect(formatLiveDate(eveningDate)).toBe('czwartek, 5 marca');
});
