import { expect, test } from 'vitest';
import { cleanText, formatDisplayName, getLiveTimes } from './rules.ts';

test('a message stays on one line and cannot change the writing direction', () => {
  expect(cleanText(`  a${'\n'.repeat(200)}b\u202ec\u2066\u0007<b> ż👩‍🦰\ud800`)).toBe('a bc <b> ż👩‍🦰\ufffd');
  expect(cleanText(`Hej${'\u2800\u3164'.repeat(80)}TRENERKA Melvora`)).toBe('Hej TRENERKA Melvora');
  expect(cleanText(`Z${'\u0301'.repeat(50)}o 1️⃣`)).toBe('Z\u0301\u0301o 1️⃣');
});

test.each(['\u200b\u200d', '\u3164', ' \u2800 ', '\u2067'])(
  'a message without visible characters becomes empty',
  (text) => {
    expect(cleanText(text)).toBe('');
  },
);

test.each([
  ['Ola', 'Wrona', 'Ola W.'],
  ['Łucja', null, 'Łucja'],
  [' ', '👑x', 'Bez imienia 👑.'],
  [null, null, 'Bez imienia'],
  ['Ola Wrona', 'Wrona', 'Ola W.'],
  ['Anna-Łucja\nAdmin', '', 'Anna-Łucja'],
  ['ola.wrona@melvora.test', null, 'ola'],
  ['a'.repeat(90), 'b', `${'a'.repeat(30)} b.`],
])('other users see the name "%s" "%s" as "%s"', (firstName, lastName, displayName) => {
  expect(formatDisplayName(firstName, lastName)).toBe(displayName);
});

test('ignores the end of a live that was moved to a later date afterwards', () => {
  const getEnd = (endDate: string) => getLiveTimes('2027-01-01T19:00:00Z', null, endDate).endedAt;
  expect(getEnd('2026-12-30T19:30:00Z')).toBeNull();
  expect(getEnd('2027-01-01T19:30:00Z')).not.toBeNull();
});
