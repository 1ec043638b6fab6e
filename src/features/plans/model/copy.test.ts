import { expect, it } from 'vitest';
import { dayRowTrailing, lastDoneLabel, leftToReward, minutesLabel, rangeLabel, resetMessage, startNote } from './copy';
import { equipmentBadgeOf } from './stats';

it.each([
  [-5, '0 min'],
  [119, '119 min'],
  [120, '2 godz.'],
  [150, '2 godz. 30 min'],
  [1440, '1 dzień'],
  [2160, '2 dni'],
])('formats %s minutes as "%s"', (minutes, expectedText) => {
  expect(minutesLabel(minutes)).toBe(expectedText);
});

it.each([
  ['2026-03-04T23:00', 'dziś'],
  ['2026-03-04T00:10', 'dziś'],
  ['2026-03-03T23:59', 'wczoraj'],
  ['2026-02-26T12:00', 'w czwartek'],
  ['2026-02-25T12:00', '25.02'],
])('describes a training that was done at %s as "%s"', (time, expectedLabel) => {
  const now = new Date('2026-03-04T12:00').getTime();
  expect(lastDoneLabel(['2026-01-01T12:00', 'never', time], now)).toBe(expectedLabel);
});

it('uses the correct Polish verb and noun forms for each number', () => {
  expect([1, 3, 5].map(leftToReward)).toEqual([
    'Do nagrody został Ci 1 trening.',
    'Do nagrody zostały Ci 3 treningi.',
    'Do nagrody zostało Ci 5 treningów.',
  ]);
  expect([0, 1, 2].map((done) => resetMessage(done).slice(21, -23))).toEqual([
    '0 zrobionych treningów zniknie',
    '1 zrobiony trening zniknie',
    '2 zrobione treningi znikną',
  ]);
});

it('shows the month only once when both dates of a range are in the same month', () => {
  const formatRange = (from: string, to: string) => rangeLabel(new Date(from), new Date(to));
  expect([formatRange('2026-10-20', '2026-11-09'), formatRange('2026-10-02', '2026-10-09')]).toEqual([
    '20.10-9.11',
    '2-9.10',
  ]);
});

it.each([
  [[0, 20], 'Pierwszy trening: Dzień 1, 20 min. Możesz go zrobić od razu.'],
  [[1, 0], 'Pierwszy trening: Dzień 1. Możesz go zrobić od razu.'],
  [[2, 20], 'Masz już 2 plany w trakcie. Trzy plany naraz'],
  [[4, 20, undefined, '1.11'], 'Wyzwanie zakończyło się 1.11.'],
  [[5, 20, undefined, '1.11'], 'Masz 5 planów w trakcie, to najwięcej naraz.'],
  [[5, 20, { kind: 'challenge', dates: '1-9.11' }], 'Wyzwanie trwa 1-9.11.'],
  [[0, 20, { kind: 'challenge', dates: '' }], ''],
] as [Parameters<typeof startNote>, string][])(
  'returns the note above the start button for %o',
  (startNoteArgs, expectedStart) => {
    const note = startNote(...startNoteArgs);
    expect(note.text.startsWith(expectedStart)).toBe(true);
    expect(note.full).toBe(expectedStart.startsWith('Masz 5'));
  },
);

it.each([
  [{ status: 'today', date: 'pn 3.11' }, 'Dziś'],
  [{ status: 'missed', date: 'pn 3.11' }, 'pn 3.11 · zaległy'],
  [{ status: 'missed' }, 'zaległy'],
  [{ status: 'done', date: 'pn 3.11', awaitsRecording: true }, 'pn 3.11 ✓'],
  [{ status: 'today', date: 'pn 3.11', awaitsRecording: true }, 'Nagranie wkrótce'],
  [{ date: 'pn 3.11' }, 'pn 3.11'],
  [{}, undefined],
] as const)('ends the row of the day %o with %s', (dayFields, expectedText) => {
  expect(dayRowTrailing({ type: 'training', day: 1, minutes: 20, detail: '', ...dayFields })).toBe(expectedText);
});

it('describes the equipment in a short text and in a text for the screen reader', () => {
  expect([[], ['mata'], ['Mata', 'Hantle']].map(equipmentBadgeOf)).toEqual([
    { label: 'Bez sprzętu', spoken: 'Bez sprzętu' },
    { label: 'Mata', spoken: 'Potrzebujesz: mata' },
    { label: 'Sprzęt: 2', spoken: 'Potrzebujesz: mata, hantle' },
  ]);
});
