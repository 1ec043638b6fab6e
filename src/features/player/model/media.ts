import type { SignedVideo } from '@/data/signedUrls';
import { MEDIA_BASE, WEB_ORIGIN } from '@/platform/build';

type Address = string | null | undefined;

/** When a part's upright picture is cropped, its upper middle stays: that is where the trainer's head is. */
export const PART_THUMBNAIL_POSITION = { top: '15%', left: '50%' } as const;

const PLAYLIST = 'playlist.m3u8';
const SIGNATURE_KEYS = ['token', 'expires', 'bcdn_token', 'token_path'];

const isOurMedia = (address: Address): address is string => !!address?.startsWith(MEDIA_BASE);

/** Captions lie beside the film and need no signature, so their address never changes. */
export function captionsUrl(videoUrl: Address): string | null {
  if (!isOurMedia(videoUrl)) return null;
  const [path = ''] = videoUrl.slice(MEDIA_BASE.length).split(/[?#]/);
  const [file, videoId] = path.split('/').reverse();
  return file === PLAYLIST && videoId ? `${MEDIA_BASE}${videoId}/captions/pl.vtt` : null;
}

export function mediaHeaders(address: Address): Record<string, string> | undefined {
  return isOurMedia(address) ? { Referer: `${WEB_ORIGIN}/` } : undefined;
}

/** The address without its signature: the same picture keeps its place in the cache when it is signed anew. */
export function stableImageCacheKey(address: string): string {
  const [, path = '', query = '', fragment = ''] = /^([^?#]*)(?:\?([^#]*))?(#.*)?$/s.exec(address) ?? [];
  const unsignedPath = path.replace(/^(https?:\/\/[^/]+)\/bcdn_token=[^/]*(?=\/)/i, '$1');
  const kept = query.split('&').filter((piece) => {
    const [name = ''] = piece.toLowerCase().split('=');
    return piece && !SIGNATURE_KEYS.includes(name);
  });
  return unsignedPath + (kept.length ? `?${kept.join('&')}` : '') + fragment;
}

export function imageSource(address: Address) {
  if (!address) return null;
  return { uri: address, headers: mediaHeaders(address), cacheKey: stableImageCacheKey(address) };
}

export function partThumbnailUrl(video: SignedVideo | undefined): string | null {
  return video?.squareUrl || video?.thumbnailUrl || null;
}
