/** The part of Markdown in which the legal documents are written. */
export type MarkdownBlock =
  | { type: 'heading'; level: 1 | 2 | 3; text: string }
  | { type: 'paragraph'; text: string }
  | { type: 'list'; items: string[] }
  | { type: 'table'; header: string[]; rows: string[][] }
  | { type: 'space' };

const BULLET = '- ';

/** The cells of a line between two pipes; null for any other line. */
function cellsOf(line: string | undefined): string[] | null {
  const row = line?.trim() ?? '';
  if (row.length < 2 || !row.startsWith('|') || !row.endsWith('|')) return null;
  return row
    .slice(1, -1)
    .split('|')
    .map((cell) => cell.trim());
}

const separates = (row: string[] | null, columns: number) =>
  row?.length === columns && row.every((cell) => /^:?-{3,}:?$/.test(cell));

export function parseMarkdown(text: string): MarkdownBlock[] {
  const lines = text.split('\n');
  const blocks: MarkdownBlock[] = [];
  for (let at = 0; at < lines.length; at++) {
    const line = (lines[at] ?? '').trim();
    const header = cellsOf(line);
    if (header && separates(cellsOf(lines[at + 1]), header.length)) {
      const rows: string[][] = [];
      at += 1;
      for (let row = cellsOf(lines[at + 1]); row?.length === header.length; row = cellsOf(lines[at + 1])) {
        rows.push(row);
        at += 1;
      }
      blocks.push({ type: 'table', header, rows });
    } else if (line.startsWith(BULLET)) {
      const item = line.slice(BULLET.length);
      const last = blocks.at(-1);
      if (last?.type === 'list') last.items.push(item);
      else blocks.push({ type: 'list', items: [item] });
    } else blocks.push(oneLine(line));
  }
  return blocks;
}

function oneLine(line: string): MarkdownBlock {
  if (!line) return { type: 'space' };
  const [, marks, text = ''] = /^(#{1,3}) (.*)$/.exec(line) ?? [];
  return marks ? { type: 'heading', level: marks.length as 1 | 2 | 3, text } : { type: 'paragraph', text: line };
}

/** A line cut into plain and bold pieces. */
export const boldPieces = (line: string): { text: string; bold: boolean }[] =>
  line.split(/(\*\*[^*]+\*\*)/).map((piece) => {
    const bold = piece.startsWith('**') && piece.endsWith('**');
    return { text: bold ? piece.slice(2, -2) : piece, bold };
  });
