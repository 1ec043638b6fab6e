import { readFile, stat } from 'node:fs/promises';
import { extname, join, sep } from 'node:path';

const TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.jpg': 'image/jpeg',
  '.jpeg': 'image/jpeg',
  '.png': 'image/png',
  '.heic': 'image/heic',
  '.webp': 'image/webp',
  '.mp3': 'audio/mpeg',
  '.m3u8': 'application/vnd.apple.mpegurl',
  '.m4s': 'video/iso.segment',
  '.mp4': 'video/mp4',
  '.vtt': 'text/vtt; charset=utf-8',
};

export const contentType = (file: string) => TYPES[extname(file).toLowerCase()] ?? 'application/octet-stream';

/** The file's path inside the folder; null when the path would leave it. */
export function pathInside(folder: string, path: string) {
  const file = join(folder, path);
  return file.startsWith(folder + sep) ? file : null;
}

/** Answers with a file, or with the part of it that was asked for, so that players can seek. */
export async function serveFile(folder: string, path: string, request: Request) {
  const file = pathInside(folder, path);
  const isFile = file && (await stat(file).catch(() => null))?.isFile();
  if (!file || !isFile) return new Response(null, { status: 404 });

  const bytes = await readFile(file);
  const headers = new Headers({
    'content-type': contentType(file),
    'cache-control': 'public, max-age=3600',
    'accept-ranges': 'bytes',
  });
  const range = /^bytes=(\d+)-(\d*)$/.exec(request.headers.get('range') ?? '');
  if (!range) return new Response(bytes, { headers });

  const first = Number(range[1]);
  const last = Math.min(range[2] ? Number(range[2]) : bytes.length - 1, bytes.length - 1);
  if (first > last) return new Response(null, { status: 416, headers: { 'content-range': `bytes */${bytes.length}` } });
  headers.set('content-range', `bytes ${first}-${last}/${bytes.length}`);
  return new Response(bytes.subarray(first, last + 1), { status: 206, headers });
}
