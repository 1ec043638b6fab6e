import { serveFile } from './files.ts';

/** Each sample film lasts so many seconds, the parts that it stands for some minutes. */
const FILM_SECONDS = 24;

/** A film under an address such as `deska-300/playlist.m3u8` is shown again and again, for 300 seconds. */
export async function serveFilm(folder: string, path: string, request: Request) {
  const [, film, seconds, file = ''] = /^([^/]+)-(\d+)\/(.+)$/.exec(path) ?? [];
  if (!film) return serveFile(folder, path, request);
  const reply = await serveFile(folder, `${film}/${file}`, request);
  const repeat = file.endsWith('.vtt') ? repeatCaptions : /\/.+\.m3u8$/.test(file) ? repeatPieces : null;
  if (!reply.ok || !repeat) return reply;
  return new Response(repeat(await reply.text(), Number(seconds)), { headers: reply.headers });
}

const rounds = (seconds: number) => Array.from({ length: Math.ceil(seconds / FILM_SECONDS) }, (_, round) => round);

/** The playlist of one quality: after its last piece the first one follows. */
export function repeatPieces(playlist: string, seconds: number) {
  const [head = '', ...pieces] = playlist
    .replace('#EXT-X-ENDLIST', '')
    .trimEnd()
    .split(/^(?=#EXTINF)/m);
  const count = Math.round((pieces.length * seconds) / FILM_SECONDS);
  const all = rounds(seconds).flatMap((round) =>
    pieces.map((piece, i) => (round > 0 && i === 0 ? `#EXT-X-DISCONTINUITY\n${piece.trimEnd()}` : piece.trimEnd())),
  );
  return `${head}${all.slice(0, count).join('\n')}\n#EXT-X-ENDLIST\n`;
}

export function repeatCaptions(captions: string, seconds: number) {
  const [head = '', ...cues] = captions.trimEnd().split(/\n\n+/);
  const all = rounds(seconds).flatMap((round) => cues.map((cue) => later(cue, round * FILM_SECONDS)));
  return `${[head, ...all].join('\n\n')}\n`;
}

const later = (cue: string, seconds: number) =>
  cue.replace(/00:00:(\d\d\.\d{3})/g, (_, within) => {
    const time = new Date((Number(within) + seconds) * 1000);
    return time.toISOString().slice(11, 23);
  });
