/** One caption. `start` and `end` are seconds from the beginning of the part. */
export type CaptionCue = { start: number; end: number; text: string };

const TIMING = /^(\S+)[ \t]+-->[ \t]+(\S+)/;
const TIMESTAMP = /^(?:(\d+):)?(\d\d):(\d\d)\.(\d{3})$/;
const NOT_A_CUE = /^(NOTE|STYLE|REGION)([ \t\n]|$)/;
// "&amp;" must be the last one, so that "&amp;lt;" becomes "&lt;" and not "<".
const ENTITIES = [
  ['&lt;', '<'],
  ['&gt;', '>'],
  ['&nbsp;', '\u00A0'],
  ['&amp;', '&'],
] as const;

function parseTime(timestamp: string | undefined): number | null {
  const parts = TIMESTAMP.exec(timestamp ?? '');
  if (!parts) return null;
  const [, hours = '0', minutes, seconds, milliseconds] = parts;
  return Number(hours) * 3600 + Number(minutes) * 60 + Number(seconds) + Number(milliseconds) / 1000;
}

function cueText(lines: string[]): string {
  const untagged = lines.join('\n').replace(/<[^>]*>/g, '');
  return ENTITIES.reduce((text, [entity, character]) => text.replaceAll(entity, character), untagged).trim();
}

function parseCue(block: string): CaptionCue | null {
  if (NOT_A_CUE.test(block)) return null;
  const lines = block.split('\n');
  const timingLine = lines.slice(0, 2).findIndex((line) => line.includes('-->'));
  const timing = TIMING.exec(lines[timingLine] ?? '');
  const start = parseTime(timing?.[1]);
  const end = parseTime(timing?.[2]);
  const text = cueText(lines.slice(timingLine + 1));
  return start !== null && end !== null && end > start && text ? { start, end, text } : null;
}

/** Reads the captions from a WebVTT file and sorts them by start time. Returns an empty list for any other text. */
export function parseVtt(file: string): CaptionCue[] {
  const text = file.replace(/^\uFEFF/, '').replace(/\r\n?/g, '\n');
  const [header = '', ...blocks] = text.split(/\n(?:[ \t]*\n)+/);
  if (!/^WEBVTT([ \t\n]|$)/.test(header)) return [];
  return blocks.flatMap((block) => parseCue(block) ?? []).sort((a, b) => a.start - b.start);
}

/** The caption to show at this time. If captions overlap, it is the one that started last. */
export function cueAt(cues: readonly CaptionCue[], seconds: number): CaptionCue | null {
  const cue = cues.findLast(({ start }) => start <= seconds);
  return cue && seconds < cue.end ? cue : null;
}
