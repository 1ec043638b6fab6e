import { expect, test } from 'vitest';
import { repeatCaptions, repeatSegments } from './videos.ts';

const createSegment = (number: number) => `#EXTINF:8.000000,\n${number}.m4s\n`;

test('repeats the segments and captions of a video until they are as long as the exercise', () => {
  const playlistHeader = '#EXTM3U\n#EXT-X-MAP:URI="init.mp4"\n';
  const playlist = `${playlistHeader}${createSegment(0)}${createSegment(1)}${createSegment(2)}#EXT-X-ENDLIST\n`;
  expect(repeatSegments(playlist, 24)).toBe(playlist);
  expect(repeatSegments(playlist, 40)).toBe(
    `${playlistHeader}${createSegment(0)}${createSegment(1)}${createSegment(2)}#EXT-X-DISCONTINUITY\n${createSegment(0)}${createSegment(1)}#EXT-X-ENDLIST\n`,
  );

  const createCue = (from: string, to: string) => `${from} --> ${to}\nOddychaj.\n`;
  expect(repeatCaptions(`WEBVTT\n\n${createCue('00:00:19.500', '00:00:23.700')}`, 72)).toBe(
    [
      'WEBVTT\n',
      createCue('00:00:19.500', '00:00:23.700'),
      createCue('00:00:43.500', '00:00:47.700'),
      createCue('00:01:07.500', '00:01:11.700'),
    ].join('\n'),
  );
});
