import { renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { announce } from './device/screenReader';
import { useAnnounce } from './useAnnounce';

vi.mock('./device/screenReader');

test('a status is read when it changes, and again when it comes back', () => {
  const texts = ['Zapisuję...', 'Zapisuję...', 'Zapisano', '  ', null, 'Zapisano'];
  const { rerender } = renderHook(({ text }) => useAnnounce(text), { initialProps: { text: texts[0] } });
  for (const text of texts.slice(1)) rerender({ text });
  expect(vi.mocked(announce).mock.calls.flat()).toEqual(['Zapisuję...', 'Zapisano', 'Zapisano']);
});
