import { WEB_ORIGIN } from '@/platform/build';

/** The link on the page of a live day that opens the live room. */
export const LIVE_JOIN_URL = `${WEB_ORIGIN.toLowerCase()}/__mv/dolacz`;

const VIDEO_HOST = 'youtube.com';
const SHORT_HOST = 'youtu.be';
const EMBED_HOST = 'youtube-nocookie.com';

const VIDEO_ID = /^(?!(?:videoseries|live_stream)$)[\w-]{11}$/;
const asVideoId = (text?: string) => (text && VIDEO_ID.test(text) ? text : undefined);

function splitAddress(url: string) {
  const [, authority, path = '', query = ''] = /^https?:\/\/([^/\\?#]*)([^?#]*)(?:\?([^#]*))?/i.exec(url) ?? [];
  if (authority === undefined) return undefined;
  const host = authority.slice(authority.lastIndexOf('@') + 1).replace(/:\d*$/, '');
  return { host: host.toLowerCase(), hasUser: authority.includes('@'), path, query };
}

/** The video id in what an editor pasted: an id alone, or any of the service's usual links. */
export function parseYouTubeUrl(text: string): string | undefined {
  const trimmed = text.trim();
  if (asVideoId(trimmed)) return trimmed;

  const hasScheme = /^[a-z][a-z\d+.-]*:\/\//i.test(trimmed);
  const address = splitAddress(hasScheme ? trimmed : `https://${trimmed.replace(/^\/\//, '')}`);
  if (!address || address.hasUser) return undefined;

  const [first, second, ...more] = address.path.split('/').filter(Boolean);
  if (more.length > 0) return undefined;
  if (address.host === SHORT_HOST) return second ? undefined : asVideoId(first);
  if (![VIDEO_HOST, `www.${VIDEO_HOST}`, `m.${VIDEO_HOST}`].includes(address.host)) return undefined;
  if (first === 'watch' && !second) {
    const video = address.query.split('&').find((piece) => piece.split('=')[0] === 'v');
    return asVideoId(video?.slice('v='.length));
  }
  return first && ['live', 'shorts', 'embed'].includes(first) ? asVideoId(second) : undefined;
}

export function isYouTubeUrl(url: string): boolean {
  if (/^(vnd\.)?youtube:/i.test(url)) return true;
  const host = splitAddress(url)?.host;
  return [VIDEO_HOST, SHORT_HOST, EMBED_HOST].some((known) => host === known || host?.endsWith(`.${known}`));
}

export const canonicalWatchUrl = (videoId: string) => `https://www.${VIDEO_HOST}/watch?v=${videoId}`;

export type LinkDecision = 'allow' | 'join' | 'external' | 'block';

/** What to do with an address that the page of a live day wants to open. */
export function classifyWebViewUrl(url: string, isTopFrame = false): LinkDecision {
  if (!isTopFrame || /^about:blank(#|$)/i.test(url)) return 'allow';
  const isJoinLink = url.toLowerCase().split(/[?#]/, 1)[0] === LIVE_JOIN_URL;
  if (isJoinLink || isYouTubeUrl(url)) return 'join';
  return /^https?:/i.test(url) ? 'external' : 'block';
}
