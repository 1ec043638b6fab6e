import { serveFile } from './files.ts';

/** Length of every sample video. The exercises for which they are used last several minutes. */
const VIDEO_SECONDS = 24;

/** Serves a sample video. At an address such as `deska-300/playlist.m3u8`, the video is repeated for 300 seconds. */
export async function serveVideo(folder: string, path: string, request: Request) {
  const [, videoId, seconds, file = ''] = /^([^/]+)-(\d+)\/(.+)$/.exec(path) ?? [];
  if (!videoId) return serveFile(folder, path, request);
  const response = await serveFile(folder, `${videoId}/${file}`, request);
  const repeat = file.endsWith('.vtt') ? repeatCaptions : /\/.+\.m3u8$/.test(file) ? repeatSegments : null;
  if (!response.ok || !repeat) return response;
  return new Response(repeat(await response.text(), Number(seconds)), { headers: response.headers });
}

/** Returns the numbers 0, 1, 2 and so on: one for each time that the video must be played to fill this time. */
const listRepetitions = (seconds: number) =>
  Array.from({ length: Math.ceil(seconds / VIDEO_SECONDS) }, (_, repetition) => repetition);

/** Repeats the video segments in the playlist of one quality until they last this time. */
export function repeatSegments(playlist: string, seconds: number) {
  const [head = '', ...segments] = playlist
    .replace('#EXT-X-ENDLIST', '')
    .trimEnd()
    .split(/^(?=#EXTINF)/m);
  const segmentCount = Math.round((segments.length * seconds) / VIDEO_SECONDS);
  const repeatedSegments = listRepetitions(seconds).flatMap((repetition) =>
    segments.map((segment, i) =>
      repetition > 0 && i === 0 ? `#EXT-X-DISCONTINUITY\n${segment.trimEnd()}` : segment.trimEnd(),
    ),
  );
  return `${head}${repeatedSegments.slice(0, segmentCount).join('\n')}\n#EXT-X-ENDLIST\n`;
}

export function repeatCaptions(captions: string, seconds: number) {
  const [head = '', ...cues] = captions.trimEnd().split(/\n\n+/);
  const repeatedCues = listRepetitions(seconds).flatMap((repetition) =>
    cues.map((cue) => delayCue(cue, repetition * VIDEO_SECONDS)),
  );
  return `${[head, ...repeatedCues].join('\n\n')}\n`;
}

/** Moves the start and the end of a caption to a later time. */
const delayCue = (cue: string, delaySeconds: number) =>
  cue.replace(/00:00:(\d\d\.\d{3})/g, (_, originalSeconds) => {
    const time = new Date((Number(originalSeconds) + delaySeconds) * 1000);
    return time.toISOString().slice(11, 23);
  });
