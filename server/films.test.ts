import { expect, test } from 'vitest';
import { repeatCaptions, repeatPieces } from './films.ts';

const piece = (number: number) => `#EXTINF:8.000000,\n${number}.m4s\n`;

test('a film of three pieces and its captions last as long as their part', () => {
  const head = '#EXTM3U\n#EXT-X-MAP:URI="init.mp4"\n';
  const film = `${head}${piece(0)}${piece(1)}${piece(2)}#EXT-X-ENDLIST\n`;
  expect(repeatPieces(film, 24)).toBe(film);
  expect(repeatPieces(film, 40)).toBe(
    `${head}${piece(0)}${piece(1)}${piece(2)}#EXT-X-DISCONTINUITY\n${piece(0)}${piece(1)}#EXT-X-ENDLIST\n`,
  );

  const cue = (from: string, to: string) => `${from} --> ${to}\nOddychaj.\n`;
  expect(repeatCaptions(`WEBVTT\n\n${cue('00:00:19.500', '00:00:23.700')}`, 72)).toBe(
    [
      'WEBVTT\n',
      cue('00:00:19.500', '00:00:23.700'),
      cue('00:00:43.500', '00:00:47.700'),
      cue('00:01:07.500', '00:01:11.700'),
    ].join('\n'),
  );
});
