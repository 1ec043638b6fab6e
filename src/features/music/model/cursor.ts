import type { Exercise } from '@/data/records';
import type { MusicLibrary, Playlist } from './library';

/** One track of one playlist. */
export type MusicPosition = { playlistId: string; index: number };

/** A playlist begins anywhere, so that not every training begins with the same track. */
export function startIndex(count: number, random: () => number): number {
  if (count <= 0) return -1;
  const value = random();
  const index = Number.isFinite(value) ? Math.floor(value * count) : 0;
  return Math.min(count - 1, Math.max(0, index));
}

/** After the last track the first one follows. */
export function nextIndex(index: number, count: number): number {
  if (count <= 0) return -1;
  return index < 0 || index >= count - 1 ? 0 : index + 1;
}

export function startPosition(playlist: Playlist | undefined, random: () => number): MusicPosition | null {
  if (!playlist?.tracks.length) return null;
  return { playlistId: playlist.id, index: startIndex(playlist.tracks.length, random) };
}

export const advance = ({ playlistId, index }: MusicPosition, playlist: Playlist): MusicPosition => ({
  playlistId,
  index: nextIndex(index, playlist.tracks.length),
});

/** A part that is mapped to null stays silent, also when its kind has a playlist. */
export function playlistForSegment(
  { id, kind }: Pick<Exercise, 'id' | 'kind'>,
  bySegment: MusicLibrary['bySegment'],
  byKind: NonNullable<MusicLibrary['byKind']>,
): string | null {
  const own = bySegment[id];
  return own === undefined ? (byKind[kind] ?? null) : own;
}
