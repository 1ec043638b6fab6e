import type Hls from 'hls.js';
import type { ErrorData } from 'hls.js';
import type { VideoQuality } from '../usePlayerSettingsStore';
import { BUFFER_SECONDS, folderOf, RETRY_MS, variantFor } from './film';

/** Read anew whenever the stream needs it: all of it changes while the film plays. */
type Film = {
  address(): string;
  quality(): VideoQuality;
  playing(): boolean;
  onError(message: string): void;
};

export type Stream = {
  /** A new address may end a failure at once. */
  addressChanged(): void;
  retry(): void;
  qualityChanged(): void;
  bufferAhead(seconds: number): void;
  close(): void;
};

/** A chunk of its own: what two routes share would load at the start of the application. */
export const loadLibrary = () => import('hls.js');

const REFUSED = [401, 403, 410];
const absolute = (address: string) => new URL(address, location.href).href;

/** It refuses without a tap of hers; the next press of the play button is one. */
export const play = (video: HTMLVideoElement) => video.play().catch(() => {});

/** A film in a video element that goes on by itself after lost networks, expired signatures and broken data. */
export function openStream(video: HTMLVideoElement, startAt: number, film: Film): Stream {
  let hls: Hls | null = null;
  let ahead: number = BUFFER_SECONDS.next;
  let closed = false;
  let tryAgain: (() => void) | null = null;
  let timer: ReturnType<typeof setTimeout> | undefined;

  function fail(message: string, retry: () => void) {
    tryAgain = () => {
      clearTimeout(timer);
      tryAgain = null;
      retry();
    };
    timer = setTimeout(tryAgain, RETRY_MS);
    film.onError(message);
  }

  async function load(at: number) {
    const library = await loadLibrary().catch(() => null);
    if (closed) return;
    if (!library) return fail('the player could not be loaded', () => load(at));

    const { default: HlsPlayer } = library;
    const address = absolute(film.address());
    const stream = new HlsPlayer({
      startPosition: at,
      maxBufferLength: BUFFER_SECONDS.next,
      maxMaxBufferLength: ahead,
      xhrSetup(xhr, url) {
        // Every request goes under the newest signature, so that a renewed one never restarts the film.
        const [old, newest] = [folderOf(address), folderOf(absolute(film.address()))];
        xhr.open('GET', url.startsWith(old) ? newest + url.slice(old.length) : url, true);
      },
    });
    let repaired = false;

    /** A broken element may forget where it was. */
    function startAnew() {
      const place = video.currentTime || at;
      return () => load(video.currentTime || place);
    }

    /** Data that the browser cannot play: often it can when it begins anew. */
    function repair(message: string) {
      if (tryAgain || closed) return;
      if (repaired) return fail(message, startAnew());
      repaired = true;
      stream.recoverMediaError();
    }

    function handleError(_: unknown, { fatal, type, details, response }: ErrorData) {
      // A refused signature would be asked for again and again before it counts as fatal.
      const refused = REFUSED.includes(response?.code ?? 0);
      if (tryAgain || !(fatal || refused)) return;
      if (type === HlsPlayer.ErrorTypes.MEDIA_ERROR) return repair(details);
      stream.stopLoad();
      // The same instance keeps what it has buffered and its last picture.
      const canGoOn = type === HlsPlayer.ErrorTypes.NETWORK_ERROR && stream.levels.length > 0;
      fail(`${details} ${response?.code ?? ''}`.trim(), canGoOn ? () => stream.startLoad() : startAnew());
    }

    hls?.destroy();
    hls = stream;
    stream.on(HlsPlayer.Events.MANIFEST_PARSED, () => {
      stream.loadLevel = variantFor(stream.levels, film.quality());
    });
    // Also after a repair, which leaves the element paused.
    stream.on(HlsPlayer.Events.MEDIA_ATTACHED, () => {
      if (film.playing()) play(video);
    });
    stream.on(HlsPlayer.Events.ERROR, handleError);
    video.onerror = () => repair(video.error?.message ?? '');
    stream.loadSource(address);
    stream.attachMedia(video);
  }

  load(startAt);

  return {
    addressChanged: () => tryAgain?.(),
    retry: () => {
      if (tryAgain) tryAgain();
      else if (hls?.levels.length) hls.startLoad();
      else if (hls) load(startAt);
    },
    qualityChanged: () => {
      if (hls?.levels.length) hls.nextLevel = variantFor(hls.levels, film.quality());
    },
    bufferAhead: (seconds) => {
      ahead = seconds;
      if (hls) hls.config.maxMaxBufferLength = seconds;
    },
    close: () => {
      closed = true;
      clearTimeout(timer);
      hls?.destroy();
    },
  };
}
