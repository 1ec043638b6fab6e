import { expect, it } from 'vitest';
import { canonicalWatchUrl, classifyWebViewUrl, isYouTubeUrl, LIVE_JOIN_URL, parseYouTubeUrl } from './links';

it.each([
  ['about:blank', 'allow'],
  ['ABOUT:BLANK#x', 'allow'],
  [`${LIVE_JOIN_URL}?from=day`, 'join'],
  [LIVE_JOIN_URL.toUpperCase(), 'join'],
  [`${LIVE_JOIN_URL}/dalej`, 'external'],
  ['https://youtu.be/abcdefghijk', 'join'],
  ['https://youtube.com.example/watch', 'external'],
  ['mailto:a@b.pl', 'block'],
  ['intent://x', 'block'],
])('decides what happens when the page opens %s: %s', (url, decision) => {
  expect(classifyWebViewUrl(url, true)).toBe(decision);
  expect(classifyWebViewUrl(url, false)).toBe('allow');
});

it.each([
  ['abcdefghijk', true],
  [' https://www.youtube.com/watch?v=abcdefghijk&t=3 ', true],
  ['m.youtube.com/watch?t=3&v=abcdefghijk', true],
  ['//youtu.be/abcdefghijk?si=x', true],
  ['youtube.com/live/abcdefghijk', true],
  ['http://YouTube.com:80/shorts/abcdefghijk/', true],
  ['youtube.com/embed/abcdefghijk#t', true],
  ['youtube.com/watch?v=short&v=abcdefghijk', false],
  ['youtube.com/Live/abcdefghijk', false],
  ['https://me@youtube.com/live/abcdefghijk', false],
  ['https://youtu.be/abcdefghijk/x', false],
  ['https://www.youtube-nocookie.com/embed/abcdefghijk', false],
  ['https://youtube.com.example/live/abcdefghijk', false],
  ['youtube.com/embed/live_stream', false],
  ['videoseries', false],
  ['abcdefghij', false],
  ['abcdefghijkl', false],
])('tells whether the pasted text %s contains a video id: %s', (text, found) => {
  expect(parseYouTubeUrl(text)).toBe(found ? 'abcdefghijk' : undefined);
});

it('recognises YouTube URLs', () => {
  const youTubeUrls = [
    'vnd.youtube:abc',
    'https://music.youtube.com',
    'https://www.youtube-nocookie.com/embed/x',
    canonicalWatchUrl('x'),
  ];
  expect(youTubeUrls.map(isYouTubeUrl)).toEqual([true, true, true, true]);
  expect(['https://notyoutube.com', 'youtube.com', 'https://youtube.com@evil.example'].some(isYouTubeUrl)).toBe(false);
});
