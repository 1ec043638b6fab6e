/** Times in seconds from the beginning of the part. */
export type CaptionCue = { start: number; end: number; text: string };

const TIMING = /^(\S+)[ \t]+-->[ \t]+(\S+)/;
const TIMESTAMP = /^(?:(\d+):)?(\d\d):(\d\d)\.(\d{3})$/;
const NOT_A_CUE = /^(NOTE|STYLE|REGION)([ \t\n]|$)/;
// The ampersand comes last: an encoded "&lt;" stays as it was written.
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
  return ENTITIES.reduce((text, [entity, sign]) => text.replaceAll(entity, sign), untagged).trim();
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

/** The cues of a WebVTT file, sorted by their start; none when the text is no WebVTT. */
export function parseVtt(file: string): CaptionCue[] {
  const text = file.replace(/^\uFEFF/, '').replace(/\r\n?/g, '\n');
  const [header = '', ...blocks] = text.split(/\n(?:[ \t]*\n)+/);
  if (!/^WEBVTT([ \t\n]|$)/.test(header)) return [];
  return blocks.flatMap((block) => parseCue(block) ?? []).sort((a, b) => a.start - b.start);
}

/** The cue to show: the one that started last, until its end. */
export function cueAt(cues: readonly CaptionCue[], seconds: number): CaptionCue | null {
  const cue = cues.findLast(({ start }) => start <= seconds);
  return cue && seconds < cue.end ? cue : null;
}
