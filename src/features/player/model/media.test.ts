import { expect, test, vi } from 'vitest';
import { captionsUrl, imageSource, mediaHeaders, partThumbnailUrl, stableImageCacheKey } from './media';

vi.mock('@/platform/build', () => ({ MEDIA_BASE_URL: 'https://cdn.test/', WEB_ORIGIN: 'https://app.test' }));

test.each([
  ['https://cdn.test/bcdn_token=a&token_path=%2Fx%2F/x/playlist.m3u8?v=1#t', 'https://cdn.test/x/captions/pl.vtt'],
  ['https://cdn.test/x/playlist.m3u8', 'https://cdn.test/x/captions/pl.vtt'],
  ['https://cdn.test/playlist.m3u8', null],
  ['https://cdn.test//playlist.m3u8', null],
  ['https://cdn.test/x/video.mp4', null],
  ['http://cdn.test/x/playlist.m3u8', null],
  ['https://cdn.test.evil/x/playlist.m3u8', null],
  ['', null],
])('the captions URL for the video %s is %s', (videoUrl, captions) => {
  expect(captionsUrl(videoUrl)).toBe(captions);
});

test.each([
  [
    'https://cdn.test/bcdn_token=s&expires=1/x/square.jpg?token=a&Expires=2&v=3#top',
    'https://cdn.test/x/square.jpg?v=3#top',
  ],
  ['https://cdn.test/BCDN_TOKEN=s/x/square.jpg?TOKEN', 'https://cdn.test/x/square.jpg'],
  ['https://cdn.test/bcdn_token=s', 'https://cdn.test/bcdn_token=s'],
  ['https://cdn.test/x/bcdn_token=s/square.jpg', 'https://cdn.test/x/bcdn_token=s/square.jpg'],
  ['https://cdn.test/square.jpg?&a=1&&b=token#?token=1', 'https://cdn.test/square.jpg?a=1&b=token#?token=1'],
])('the cache key for the image %s is %s', (url, key) => {
  expect(stableImageCacheKey(url)).toBe(key);
});

test('sends the Referer header only to our own media host', () => {
  const referer = { Referer: 'https://app.test/' };
  expect(mediaHeaders('https://cdn.test/x/playlist.m3u8')).toEqual(referer);
  expect(imageSource('https://cdn.test/x.jpg?token=1')).toEqual({
    uri: 'https://cdn.test/x.jpg?token=1',
    headers: referer,
    cacheKey: 'https://cdn.test/x.jpg',
  });
  expect(mediaHeaders('https://other.test/x.jpg')).toBeUndefined();
  expect(imageSource('')).toBeNull();
});

test('uses the square image of a part, or its thumbnail if there is none', () => {
  const videoUrl = 'film';
  expect(partThumbnailUrl({ videoUrl, thumbnailUrl: 'still', squareUrl: 'square' })).toBe('square');
  expect(partThumbnailUrl({ videoUrl, thumbnailUrl: 'still', squareUrl: '' })).toBe('still');
  expect(partThumbnailUrl({ videoUrl })).toBeNull();
  expect(partThumbnailUrl(undefined)).toBeNull();
});
