import type { SegmentKind } from '@/data/records';
import type { TrackSource } from '@/platform/trackPlayer';

export type Playlist = { id: string; tracks: { id: string; title: string; source: TrackSource }[] };

/** What the player needs to play music under a training. */
export type MusicLibrary = {
  playlists: Record<string, Playlist>;
  /** By the id of the part; null: this part is silent. */
  bySegment: Record<string, string | null>;
  /** For parts that `bySegment` does not name. */
  byKind?: Partial<Record<SegmentKind, string>>;
};

/** The music of a training as the server describes it, still without addresses. */
export type TrainingMusic = {
  enabled: boolean;
  playlistByExercise: Record<string, string | null>;
  playlists: {
    id: string;
    name: string;
    tracks: { id: string; title: string; artist: string | null; durationSeconds: number | null }[];
  }[];
};

export const NO_MUSIC: TrainingMusic = { enabled: false, playlistByExercise: {}, playlists: [] };

const fieldsOf = (value: unknown) =>
  (typeof value === 'object' && value !== null ? value : {}) as Record<string, unknown>;
const listOf = (value: unknown) => (Array.isArray(value) ? value : []).map(fieldsOf);
const textOf = (value: unknown) => (typeof value === 'string' ? value : null);
const idOf = (value: unknown) => (Number.isSafeInteger(value) && Number(value) > 0 ? String(value) : null);

/** Leaves out what does not fit, piece by piece: a bad entry must not silence the rest. */
export function parseTrainingMusic(reply: unknown): TrainingMusic {
  const { enabled, playlists, segments } = fieldsOf(reply);
  if (enabled !== true) return NO_MUSIC;

  const kept = listOf(playlists).flatMap((playlist) => {
    const id = idOf(playlist.id);
    const tracks = listOf(playlist.tracks).flatMap((track) => {
      const trackId = idOf(track.id);
      if (!trackId) return [];
      const seconds = track.duration_seconds;
      return {
        id: trackId,
        title: textOf(track.title) ?? '',
        artist: textOf(track.artist),
        durationSeconds: typeof seconds === 'number' ? seconds : null,
      };
    });
    return id && tracks.length ? { id, name: textOf(playlist.name) ?? '', tracks } : [];
  });

  const known = new Set(kept.map(({ id }) => id));
  const playlistByExercise: TrainingMusic['playlistByExercise'] = {};
  for (const segment of listOf(segments)) {
    const exerciseId = idOf(segment.exercise_id);
    const playlistId = idOf(segment.playlist_id);
    if (exerciseId) playlistByExercise[exerciseId] = playlistId && known.has(playlistId) ? playlistId : null;
  }
  return { enabled, playlistByExercise, playlists: kept };
}

export function trackIdsOf({ enabled, playlists }: TrainingMusic): string[] {
  if (!enabled) return [];
  const ids = playlists.flatMap(({ tracks }) => tracks.map(({ id }) => id));
  return [...new Set(ids)].sort((a, b) => Number(a) - Number(b));
}

/** An address that can be played, or null; the server may leave its own beginning out. */
export function playableMusicUrl(value: unknown, base: string): string | null {
  if (typeof value !== 'string') return null;
  if (/^https?:\/\//.test(value)) return value;
  return base && value.startsWith('/storage/v1/') ? base.replace(/\/+$/, '') + value : null;
}

type Addresses = Partial<Record<string, string>>;

/** Null when nothing can be played. */
export function buildMusicLibrary(
  music: TrainingMusic,
  byTrackId: Addresses | undefined,
  toSource: (address: string) => TrackSource,
): MusicLibrary | null {
  if (!music.enabled || !byTrackId) return null;
  const playable = music.playlists.flatMap(({ id, tracks }): Playlist | [] => {
    const signed = tracks.flatMap((track) => {
      const address = byTrackId[track.id];
      return address ? { id: track.id, title: track.title, source: toSource(address) } : [];
    });
    return signed.length ? { id, tracks: signed } : [];
  });
  if (!playable.length) return null;

  const playlists: MusicLibrary['playlists'] = Object.fromEntries(playable.map((playlist) => [playlist.id, playlist]));
  const bySegment = Object.fromEntries(
    Object.entries(music.playlistByExercise).map(([part, id]) => [part, id && playlists[id] ? id : null]),
  );
  return { playlists, bySegment };
}
