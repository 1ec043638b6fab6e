import { expect, test } from 'vitest';
import { formatDisplayName, getLiveTimes, sanitizeText } from './rules.ts';

test('a sanitized message stays on one line and cannot change the writing direction', () => {
  expect(sanitizeText(`  a${'\n'.repeat(200)}b\u202ec\u2066\u0007<b> ż👩‍🦰\ud800`)).toBe('a bc <b> ż👩‍🦰\ufffd');
  expect(sanitizeText(`Hej${'\u2800\u3164'.repeat(80)}TRENERKA Melvora`)).toBe('Hej TRENERKA Melvora');
  expect(sanitizeText(`Z${'\u0301'.repeat(50)}o 1️⃣`)).toBe('Z\u0301\u0301o 1️⃣');
});

test.each(['\u200b\u200d', '\u3164', ' \u2800 ', '\u2067'])(
  'a message without visible characters becomes empty',
  (text) => {
    expect(sanitizeText(text)).toBe('');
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

test('ignores the end of a live training that was moved to a later date after it had ended', () => {
  const getLiveEnd = (endDate: string) => getLiveTimes('2027-01-01T19:00:00Z', null, endDate).endedAt;
  expect(getLiveEnd('2026-12-30T19:30:00Z')).toBeNull();
  expect(getLiveEnd('2027-01-01T19:30:00Z')).not.toBeNull();
});
