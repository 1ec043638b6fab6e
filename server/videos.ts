import { serveFile } from './files.ts';

/** Duration of every sample video. The exercises that use these videos last several minutes. */
const SAMPLE_VIDEO_SECONDS = 24;

/** Serves a sample video. With a path such as `deska-300/playlist.m3u8`, the video is repeated for 300 seconds. */
export async function serveVideo(folder: string, path: string, request: Request) {
  const [, videoId, seconds, file = ''] = /^([^/]+)-(\d+)\/(.+)$/.exec(path) ?? [];
  if (!videoId) return serveFile(folder, path, request);
  const response = await serveFile(folder, `${videoId}/${file}`, request);
  const repeatContent = getRepeatFunction(file);
  if (!response.ok || !repeatContent) return response;
  return new Response(repeatContent(await response.text(), Number(seconds)), { headers: response.headers });
}

/** Returns null if the content of the file does not depend on the duration of the video. */
function getRepeatFunction(file: string) {
  if (file.endsWith('.vtt')) return repeatCaptions;
  // The main playlist stays the same, because it only lists the playlists in the folders.
  return /\/.+\.m3u8$/.test(file) ? repeatSegments : null;
}

/** Returns [0, 1, 2, …], with one number for each time that the video has to play to last this long. */
const listRepetitionNumbers = (seconds: number) =>
  Array.from({ length: Math.ceil(seconds / SAMPLE_VIDEO_SECONDS) }, (_, repetition) => repetition);

/** Repeats the video segments in an HLS playlist until they last this long. */
export function repeatSegments(playlist: string, seconds: number) {
  const [playlistHeader = '', ...segments] = playlist
    .replace('#EXT-X-ENDLIST', '')
    .trimEnd()
    .split(/^(?=#EXTINF)/m);
  const segmentCount = Math.round((segments.length * seconds) / SAMPLE_VIDEO_SECONDS);
  const repeatedSegments = listRepetitionNumbers(seconds).flatMap((repetition) =>
    segments.map((segment, segmentIndex) =>
      repetition > 0 && segmentIndex === 0 ? `#EXT-X-DISCONTINUITY\n${segment.trimEnd()}` : segment.trimEnd(),
    ),
  );
  return `${playlistHeader}${repeatedSegments.slice(0, segmentCount).join('\n')}\n#EXT-X-ENDLIST\n`;
}

export function repeatCaptions(captions: string, seconds: number) {
  const [captionsHeader = '', ...cues] = captions.trimEnd().split(/\n\n+/);
  const repeatedCues = listRepetitionNumbers(seconds).flatMap((repetition) =>
    cues.map((cue) => delayCue(cue, repetition * SAMPLE_VIDEO_SECONDS)),
  );
  return `${[captionsHeader, ...repeatedCues].join('\n\n')}\n`;
}

/** Moves the start and the end of a caption by this delay. */
const delayCue = (cue: string, delaySeconds: number) =>
  cue.replace(/00:00:(\d\d\.\d{3})/g, (_, originalSeconds) => {
    const delayedTime = new Date((Number(originalSeconds) + delaySeconds) * 1000);
    return delayedTime.toISOString().slice(11, 23);
  });
