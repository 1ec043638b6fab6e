import { expect, it } from 'vitest';
import { greetingLayout } from './greetingLayout';

it.each([
  ['Cześć, Aleksandra', 1, true, 'inline'],
  ['Cześć, Przemysławianna', 1, true, 'stacked'],
  ['Cześć, Przemysławianna', 1, false, 'inline'],
  ['Cześć, Grażyna', 1.5, true, 'stacked'],
  ['Cześć, Ola', 2, true, 'inline'],
])(
  'lays out "%s" at font scale %f, with buttons on the right: %s, as %s',
  (greeting, fontScale, side, expectedLayout) => {
    expect(greetingLayout({ greeting, fontScale, windowWidth: 360, side })).toBe(expectedLayout);
  },
);
