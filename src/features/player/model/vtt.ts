/** One caption. `start` and `end` are in seconds from the start of the part. */
export type CaptionCue = { start: number; end: number; text: string };

const CUE_TIMING_PATTERN = /^(\S+)[ \t]+-->[ \t]+(\S+)/;
const TIMESTAMP_PATTERN = /^(?:(\d+):)?(\d\d):(\d\d)\.(\d{3})$/;
const NON_CUE_BLOCK_PATTERN = /^(NOTE|STYLE|REGION)([ \t\n]|$)/;
// "&amp;" must be replaced last, so that "&amp;lt;" becomes "&lt;" and not "<".
const HTML_ENTITIES = [
  ['&lt;', '<'],
  ['&gt;', '>'],
  ['&nbsp;', '\u00A0'],
  ['&amp;', '&'],
] as const;

function parseTimestamp(timestamp: string | undefined): number | null {
  const timestampMatch = TIMESTAMP_PATTERN.exec(timestamp ?? '');
  if (!timestampMatch) return null;
  const [, hours = '0', minutes, seconds, milliseconds] = timestampMatch;
  return Number(hours) * 3600 + Number(minutes) * 60 + Number(seconds) + Number(milliseconds) / 1000;
}

function extractCueText(textLines: string[]): string {
  const textWithoutTags = textLines.join('\n').replace(/<[^>]*>/g, '');
  return HTML_ENTITIES.reduce(
    (text, [entity, character]) => text.replaceAll(entity, character),
    textWithoutTags,
  ).trim();
}

function parseCue(cueBlock: string): CaptionCue | null {
  if (NON_CUE_BLOCK_PATTERN.test(cueBlock)) return null;
  const cueLines = cueBlock.split('\n');
  const timingLineIndex = cueLines.slice(0, 2).findIndex((line) => line.includes('-->'));
  const timingMatch = CUE_TIMING_PATTERN.exec(cueLines[timingLineIndex] ?? '');
  const start = parseTimestamp(timingMatch?.[1]);
  const end = parseTimestamp(timingMatch?.[2]);
  const text = extractCueText(cueLines.slice(timingLineIndex + 1));
  return start !== null && end !== null && end > start && text ? { start, end, text } : null;
}

/** Parses a WebVTT file and returns its captions, sorted by start time. Returns an empty array for any other text. */
export function parseVtt(fileText: string): CaptionCue[] {
  const normalizedText = fileText.replace(/^\uFEFF/, '').replace(/\r\n?/g, '\n');
  const [header = '', ...blocks] = normalizedText.split(/\n(?:[ \t]*\n)+/);
  if (!/^WEBVTT([ \t\n]|$)/.test(header)) return [];
  return blocks.flatMap((block) => parseCue(block) ?? []).sort((a, b) => a.start - b.start);
}

/** Returns the caption to show at this time, or null. If captions overlap, the one that started last is shown. */
export function cueAt(cues: readonly CaptionCue[], seconds: number): CaptionCue | null {
  const cue = cues.findLast(({ start }) => start <= seconds);
  return cue && seconds < cue.end ? cue : null;
}
